namespace WrackleGame;

/// <summary>A row of finds that shows one unknown slot until the first kind is known.</summary>
public sealed class ScavengePanel : SalvagePanel
{
    [Authored] SceneObject _unknownItemSlotPrefab = null!;

    SceneObject? _unknownItemSlot;

    public override void AddItemSlot(ItemProperties item, int count, bool enabled, bool hideToggle)
    {
        _unknownItemSlot.OrNull()?.Destroy();
        base.AddItemSlot(item, count, enabled, hideToggle);
    }

    public void AddUnknownItemSlot()
    {
        if (!_unknownItemSlot.Exists()) _unknownItemSlot = _unknownItemSlotPrefab.Instantiate(Transform);
    }
}
