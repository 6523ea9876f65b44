using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

// The heaps of a landmark, and the categories in which the player ticks them.
public sealed partial class LandmarkActionSalvage
{
    /// <summary>One heap. It goes on counting for it while the landmark is far away.</summary>
    public sealed class Salvageable(Category category, int variationIndex, CountedItemProperty[] composition)
    {
        public Category Category => category;
        public LandmarkSalvageableCategory? CategoryAsset => category.CategoryAsset;
        public int VariationIndex => variationIndex;

        /// <summary>What it holds when full.</summary>
        public IReadOnlyList<CountedItemProperty> Composition => composition;

        /// <summary>What was left when it was last in the scene.</summary>
        public required CountedItemProperty[] CompositionItems { get; set; }

        public LandmarkSalvageable? Instance { get; set; }

        public void CountItems(InventoryAuditor auditor)
        {
            if (Instance.Exists()) Instance.CountItemsInComposition(auditor);
            else auditor.CountItemProperties(CompositionItems);
        }
    }

    public sealed class Category(LandmarkActionSalvage action, LandmarkSalvageableCategory? asset) : ILandmarkActionToggleable
    {
        LandmarkActionSalvageableUnlockable? _unlockable;

        public List<Salvageable> Members { get; } = [];
        public bool Unlocked { get; set; } = asset?.ReturnRequiresItem() != true;
        public bool IsToggled { get; private set; }
        public Dictionary<ItemProperties, bool> ItemFilter { get; } = [];

        public LandmarkSalvageableCategory? CategoryAsset => asset;
        public string Label => asset?.Description.Text ?? "No Category assigned!";
        public int Order => asset?.UIOrder ?? int.MaxValue;
        public int TotalItemCount => Members.Sum(member => CountedItemProperty.ReturnTotalAmount(member.Composition));
        public bool IsInteractable => action.ReturnIsInteractable();
        public bool RequiresItem => asset?.ReturnRequiresItem() ?? false;
        public bool RequiresAssignmentType => asset?.ReturnRequiresAssignmentType() ?? false;
        public bool RequiresBuildable => asset?.ReturnRequiresBuildable() ?? false;

        /// <summary>What its heaps hold when they are full.</summary>
        public IEnumerable<ItemProperties> Kinds =>
            Members.SelectMany(member => member.Composition).Select(entry => entry.ItemProperties).Distinct();

        /// <summary>The town has the duty and the building that it takes.</summary>
        public bool IsWithinMeans => !RequiresAssignmentType && !RequiresBuildable;

        public bool CanBeSalvaged => Unlocked && IsWithinMeans;
        public bool MarkedForSalvage => IsToggled && CanBeSalvaged;

        public bool IsCompleted =>
            CanBeSalvaged && Members.TrueForAll(static member => member.Instance.Exists() && member.Instance.ReturnIsEmpty());

        /// <summary>Whoever ticks it tells the action to <see cref="UpdateState"/>.</summary>
        public void Toggle() => IsToggled = !IsToggled;

        public void ToggleItemFilter(ItemProperties kind) => Flip(ItemFilter, kind);

        public bool IsItemFilterToggled(ItemProperties kind) => ItemFilter.GetValueOrDefault(kind);

        public bool TryReturnRequiredItemAndCost([NotNullWhen(true)] out ItemProperties? item, out int cost)
        {
            var price = RequiresItem ? asset!.RequiredItem : default;
            (item, cost) = (price.ItemProperties, (int)MathF.Ceiling(price.Amount * Members.Count));
            return item is not null;
        }

        public IEnumerator Unlock()
        {
            Unlocked = true;
            if (_unlockable.Exists()) yield return _unlockable.Unlock();
        }

        public void InitializeUnlockables(IEnumerable<LandmarkActionSalvageableUnlockable> unlockables)
        {
            _unlockable = null;
            foreach (var unlockable in unlockables)
                if (unlockable.Initialize(this)) _unlockable = unlockable;
        }

        /// <summary>In the shared auditor's list, which its next use overwrites.</summary>
        public List<InventoryAuditor.CountedItem> ReturnCountedItems()
        {
            InventoryAuditor.Global.Reset();
            CountItems(InventoryAuditor.Global);
            return InventoryAuditor.Global.CountedItems;
        }

        /// <summary>Of its own kinds only: the shared auditor also lists those that it has counted for others.</summary>
        public List<(ItemProperties Kind, int Left)> ReturnItemsLeft()
        {
            var counted = ReturnCountedItems();
            return [.. Kinds.Select(kind =>
                (kind, counted.Find(count => count.ItemProperties == kind)?.ReturnCount(InventoryAuditor.CountType.All) ?? 0))];
        }

        public void CountItems(InventoryAuditor auditor)
        {
            foreach (var member in Members) member.CountItems(auditor);
        }

        public void CountSalvageableItems(InventoryAuditor auditor)
        {
            if (CanBeSalvaged) CountItems(auditor);
        }
    }
}
