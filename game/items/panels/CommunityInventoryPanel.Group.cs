/*
 * Keeps one tag group's list of kinds and draws it into a grid of reused slots. Initialize seeds a
 * member for each kind that matches the tag, Update writes fresh counts into the members, and
 * SetFiltered switches the whole group on or off. The last two both end in UpdateSlots, which
 * redraws from the members. Initialize has to come first, since new slots are instantiated from
 * the prefab it stores.
 */
namespace WrackleGame;

public sealed partial class CommunityInventoryPanel
{
    /// <summary>The kinds that carry any of its tags. A kind appears when the town first has it, and stays.</summary>
    public sealed class Group
    {
        sealed class Member(ItemProperties properties)
        {
            public ItemProperties Properties => properties;
            public int Count { get; private set; }
            public bool Show { get; private set; }

            public void SetCount(InventoryAuditor.CountedItem counted)
            {
                Count = counted.ReturnCount(InventoryAuditor.CountType.All);
                // A quest item shows only while there is at least one. Another kind goes on
                // showing at 0 once it has been counted; until then Show is false, so seeded
                // members start hidden.
                Show = Count >= 1 || !properties.IsQuestItem;
            }
        }

        [Authored("tags")] public Item.Tags Tag;
        [Authored("grid")] public GridLayout LayoutGroup = null!;

        readonly List<InventoryPanelItemSlot> _slots = [];
        InventoryPanelItemSlot _slotPrefab = null!;
        List<Member> _members = [];
        bool _toggled = true;

        public int ActiveSlotCount { get; private set; }

        /// <summary>Also while its category is switched off.</summary>
        public int KindCount => _members.Count(member => member.Show);

        public void Initialize(InventoryPanelItemSlot slotPrefab, ItemProperties[] kinds) =>
            (_slotPrefab, _members) =
                (slotPrefab, [.. kinds.Where(kind => kind.HasAnyTag(Tag)).Select(kind => new Member(kind))]);

        public void Update(List<InventoryAuditor.CountedItem> countedItems)
        {
            // A kind that is missing from the list keeps its last count.
            foreach (var counted in countedItems)
                if (counted.ItemProperties.HasAnyTag(Tag)) MemberFor(counted.ItemProperties).SetCount(counted);
            UpdateSlots();
        }

        public void SetFiltered(bool toggled)
        {
            _toggled = toggled;
            UpdateSlots();
        }

        Member MemberFor(ItemProperties kind)
        {
            foreach (var member in _members)
                if (member.Properties == kind) return member;
            _members.Add(new(kind));
            return _members[^1];
        }

        void UpdateSlots()
        {
            ActiveSlotCount = 0;
            foreach (var member in _members)
            {
                if (!member.Show || !_toggled) continue;
                var slot = GetSlot(ActiveSlotCount++);
                slot.Initialize(member.Properties, member.Count, showCounter: true);
            }
            // Surplus slots are hidden but stay in the list: with 5 made and 3 showing, indexes 3
            // and 4 go dark.
            for (var i = ActiveSlotCount; i < _slots.Count; i++) _slots[i].SceneObject.SetActive(false);
        }

        InventoryPanelItemSlot GetSlot(int index)
        {
            // UpdateSlots asks for indexes that rise by one from 0, so the index is at most one
            // past the end and a single new slot is enough.
            if (index == _slots.Count) _slots.Add(_slotPrefab.Instantiate(LayoutGroup.Transform));
            return _slots[index];
        }
    }
}
