/*
 * Show matches the visuals on a drifter to its stored items: it keeps the leading ones that still
 * fit, hands the rest back to the cache and lets Add fill up from there. Index i in _shown stands
 * at _places[i].
 */
namespace WrackleGame;

/// <summary>The items that a drifter carries, each as itself.</summary>
public sealed class DrifterLoad : Component
{
    [Authored] Vector3[] _places = [];
    [Authored] float _itemScale = 1;

    readonly List<StorageVisual> _shown = [];

    public IReadOnlyList<StorageVisual> Shown => _shown;

    public void Show(Inventory inventory)
    {
        using var items = ListPool<Item>.Get();
        inventory.ReturnAllItems(SubInventoryType.Storage, items, includeReserved: true);
        // With three places and five items, the first three are shown.
        var count = Math.Min(items.Count, _places.Length);
        var kept = 0;
        while (kept < count && kept < _shown.Count && _shown[kept].ItemProperties == items[kept].Properties) kept++;
        for (var i = kept; i < _shown.Count; i++)
        {
            // It may stand on a shelf next.
            _shown[i].Transform.LocalScale = Vector3.One;
            InventorySlots.CacheVisual(_shown[i]);
        }
        _shown.RemoveRange(kept, _shown.Count - kept);
        for (var i = kept; i < count; i++) Add(items[i].Properties);
    }

    void Add(ItemProperties kind)
    {
        // A kind without a visual takes no place, so the next item moves up into it.
        if (InventorySlots.ReturnOrCreateCachedVisual(kind).OrNull() is not { } visual) return;
        visual.Transform.SetParent(Transform, keepWorld: false);
        visual.Transform.SetLocalPose(_places[_shown.Count], Quaternion.Identity);
        visual.Transform.LocalScale = new(_itemScale);
        visual.SceneObject.SetActive(true);
        _shown.Add(visual);
    }
}
