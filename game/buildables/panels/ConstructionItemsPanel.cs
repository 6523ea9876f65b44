/*
 * Lists the materials of a construction and lets the player set its number of workers. Show binds
 * an inventory and its requirements; inventory changes then only set a flag, and OnLateFrame
 * redraws the slots once. The subclasses supply the worker limit and phase from a building or a
 * decoration.
 */
namespace WrackleGame;

/// <summary>While something is built or taken down: its materials, and how many drifters may work on it.</summary>
public abstract class ConstructionItemsPanel : UiElement
{
    [Authored] int _minimumWorkerCount = 1;
    [Authored] int _maximumWorkerCount = 3;
    [Authored] DrifterCounter _drifterCounter = null!;
    [Authored] ChildBehaviourCache<BuildItemSlot> _buildItemSlots = new();

    Inventory? _inventory;
    CountedItemProperty[] _requirements = [];
    bool _shouldUpdateItemCount;

    protected abstract int AssignmentLimit { get; set; }

    /// <summary>
    /// Read only when the slots are redrawn. For a building, BuildablePanel initializes this panel
    /// again after a change of phase, and that queues a redraw.
    /// </summary>
    protected abstract BuildPhase Phase { get; }

    protected override void OnCreated() => _drifterCounter.OnValueChanged.Add(UpdateWorkerCount);

    protected override void OnLateFrame()
    {
        // The flag gathers any number of inventory changes within a frame into one redraw.
        if (!_shouldUpdateItemCount || !_inventory.Exists()) return;
        _shouldUpdateItemCount = false;
        _buildItemSlots.Reset();
        foreach (var required in _requirements.Where(entry => entry.Amount > 0))
        {
            // Goods set aside for the work still lie in the inventory and count as present.
            var present = _inventory.ReturnCount(required.ItemProperties, SubInventoryType.Resources, includeReserved: true);
            _buildItemSlots.Get(active: true).UpdateSlot(present, required, BuildItemSlot.StateFor(Phase));
        }
        _buildItemSlots.Trim();
    }

    public void Deactivate()
    {
        // Has to happen while _inventory is still known, or the old inventory would go on calling
        // this panel.
        _inventory.OrNull()?.InventoryUpdatedEvent.Remove(QueueUpdateItemCount);
        _inventory = null;
        SceneObject.SetActive(false);
    }

    public void QueueUpdateItemCount() => _shouldUpdateItemCount = true;

    public void UpdateWorkerCount(int count) => AssignmentLimit = count;

    protected void Show(Inventory inventory, CountedItemProperty[] requirements)
    {
        // Lets go of the previous inventory, so showing the same one twice leaves a single
        // listener.
        Deactivate();
        (_inventory, _requirements) = (inventory, requirements);
        inventory.InventoryUpdatedEvent.Add(QueueUpdateItemCount);
        QueueUpdateItemCount();
        SceneObject.SetActive(true);
        // Written back to the subject, so that counter and limit agree: with the default bounds 0
        // becomes 1 and 5 becomes 3.
        AssignmentLimit = Math.Clamp(AssignmentLimit, _minimumWorkerCount, _maximumWorkerCount);
        _drifterCounter.Initialize(_minimumWorkerCount, _maximumWorkerCount, AssignmentLimit);
    }
}

public sealed class BuildPanel : ConstructionItemsPanel
{
    Buildable _buildable = null!;

    protected override int AssignmentLimit { get => _buildable.AssignmentLimit; set => _buildable.AssignmentLimit = value; }

    protected override BuildPhase Phase => _buildable.BuildPhase;

    public void Initialize(Buildable buildable, CountedItemProperty[] requirements)
    {
        // Must be set before Show, which reads and writes AssignmentLimit through it.
        _buildable = buildable;
        Show(buildable.Inventory, requirements);
    }
}

public sealed class BuildDecorationPanel : ConstructionItemsPanel
{
    [Authored] Image _progressBar = null!;

    Decoration _decoration = null!;

    protected override int AssignmentLimit { get => _decoration.AssignmentLimit; set => _decoration.AssignmentLimit = value; }

    protected override BuildPhase Phase => _decoration.ConstructionHandler.BuildPhase;

    protected override void OnLateFrame()
    {
        base.OnLateFrame();
        // Progress moves on without inventory changes, so the bar is set every frame and not by
        // the flag. No decoration is set before the first Initialize.
        if (_decoration.Exists()) _progressBar.FillAmount = _decoration.ConstructionHandler.Progress;
    }

    public void Initialize(Decoration decoration, CountedItemProperty[] requirements)
    {
        _decoration = decoration;
        Show(decoration.Inventory, requirements);
    }
}
