using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>One item on its way: from where it lies, through a drifter's hands or boat, to where it is wanted.</summary>
public sealed class ItemToHaul
{
    public enum HaulState { None = 0, Pickup = 1, Transit = 2, Finished = 3 }

    /// <summary>Seconds after which a marker that the animation never sent counts as having come.</summary>
    public const float DRIFTER_RIG_EVENT_TIMEOUT = 10;

    readonly ProjectAssignment _projectAssignment;
    DrifterRigEventType? _drifterRigEventType;
    int _drifterEventAmount;
    float _drifterFailsafeTimer;

    public ItemToHaul(
        ProjectAssignment assignment, Item item, Inventory targetInventory, SubInventoryType targetSubInventory,
        bool isGeneralListItem)
    {
        _projectAssignment = assignment;
        Item = item;
        TargetInventory = targetInventory;
        TargetSubInventory = targetSubInventory;
        IsGeneralListItem = isGeneralListItem;
        item.Project = assignment.Project;
        if (item.Inventory == targetInventory && item.SubInventory == targetSubInventory)
        {
            State = HaulState.Finished;
            Dispose(finished: false);
        }
        else SetState(item.Inventory == assignment.ReturnTransitInventory() ? HaulState.Transit : HaulState.Pickup);
    }

    public Item Item { get; }
    public HaulState State { get; private set; }
    public Inventory TargetInventory { get; }
    public SubInventoryType TargetSubInventory { get; }

    /// <summary>Where the drifter must go for the next step.</summary>
    public Target? MoveToTarget { get; private set; }

    /// <summary>
    /// It goes back to the project's list when the drifter gives up before fetching it, unless the building is shut by now.
    /// </summary>
    public bool IsGeneralListItem { get; }

    /// <summary>Where room is kept for the item, it goes there. A composition takes nothing else.</summary>
    public bool HasDestination => State == HaulState.Finished
        || (TargetInventory.TryGetIncomingItemReservedSubInventoryType(out var kept, Item)
            ? kept == TargetSubInventory
            : TargetSubInventory != SubInventoryType.Composition && TargetInventory.HasSubInventory(TargetSubInventory));

    Agent Agent => _projectAssignment.Agent;
    Project Project => _projectAssignment.Project;

    /// <summary>The item goes where room is kept for it, else into the boat, else to the project's target.</summary>
    public static bool TryGet([NotNullWhen(true)] out ItemToHaul? itemToHaul,
        ProjectAssignment assignment, Item item, SubInventoryType targetSubInventory, bool isGeneralListItem)
    {
        itemToHaul = null;
        var destination = item.MoveToInventory;
        if (!destination.Exists() && assignment.Boat.Exists())
        {
            itemToHaul = new(assignment, item, assignment.Boat.Buildable.Inventory, SubInventoryType.Storage, isGeneralListItem);
            return true;
        }
        if (!destination.Exists()) destination = assignment.ReturnTargetInventory();
        if (!destination.Exists()) return false;
        var partition = destination.ReturnCorrectItemSubInventory(item, targetSubInventory);
        itemToHaul = new(assignment, item, destination, partition, isGeneralListItem);
        return true;
    }

    public void SetState(HaulState state)
    {
        if (state == State) return;
        State = state;
        MoveToTarget = state switch
        {
            HaulState.Pickup => Item.Inventory.OrNull()?.Target,
            HaulState.Transit => TargetInventory.GetInChildren<Target>(),
            _ => null,
        };
        if (state != HaulState.Finished) return;
        Dispose(finished: true);
        _projectAssignment.RemoveItemToHaul(this);
    }

    public bool HasValidProject() => Item.Project?.IsValid() ?? false;

    public bool HasStorageSpaceReserved() =>
        TargetInventory.Type == InventoryType.Storage && TargetInventory.Storage.Exists()
            && TargetInventory.Storage.HasItemIncoming(Item);

    public bool ReturnCanIncrementState() => State switch
    {
        HaulState.Transit => TargetInventory.FitsInInventory(Item, TargetSubInventory),
        HaulState.Pickup => Agent.Inventory.FitsInInventory(Item, SubInventoryType.Storage),
        _ => false,
    };

    /// <summary>The drifter, who stands beside it, picks the item up or puts it down.</summary>
    public IEnumerator IncrementStateCoroutine(DrifterRigEventType? rigEventType, DrifterAttributes.AttributeType modifierType)
    {
        if (State is not (HaulState.Pickup or HaulState.Transit) || TryDropLostItem() || !HasValidProject()) yield break;
        var source = Item.Inventory!;
        var transit = _projectAssignment.ReturnTransitInventory();
        var isPickup = State == HaulState.Pickup && transit != TargetInventory;
        yield return isPickup
            ? TransferItemCoroutine(rigEventType, source.PickupActivity, modifierType, transit, SubInventoryType.Storage)
            : TransferItemCoroutine(rigEventType, source.DropoffActivity, modifierType, TargetInventory, TargetSubInventory);
        // Also after a refusal: handing the item back would let a drifter with full hands take the same job for ever.
        if (!TryDropLostItem() && HasValidProject()) SetState(isPickup ? HaulState.Transit : HaulState.Finished);
    }

    public void TransferItemToInventory(Inventory inventory, SubInventoryType subInventory)
    {
        var (source, partition) = (Item.Inventory, Item.SubInventory);
        var taken = source.OrNull()?.TakeItem(Item);
        if (taken is not null && inventory.AddItem(taken, subInventory)) return;
        Log.Error($"Unable to transfer item '{Item.Properties.Name}' from inventory '{source.OrNull()?.Name}/{partition}' to " +
            $"inventory '{inventory.Name}/{subInventory}'", Agent);
        if (taken is not null) source!.AddItem(taken, partition);
    }

    /// <summary>Lets go of the item; what is in the drifter's hands stays there.</summary>
    public void Dispose(bool finished)
    {
        var name = Item.Properties.LocalizedName;
        if (State == HaulState.Transit && finished)
            throw new NotSupportedException($"Assignment for project '{Project.Properties}' has finished, but ItemToHaul " +
                $"'{name}' is in transit state, this is a bug!");
        if (State == HaulState.Pickup && finished)
            Log.Error($"ItemToHaul '{name}' was disposed in pickup state, but '{Agent.Name}' its assignment for project " +
                $"'{Project.Properties}' has already finished!", Agent);
        if (State == HaulState.Pickup && IsGeneralListItem && Project.TargetBuildable.OrNull() is not { IsShut: true })
        {
            Project.GeneralItems.AddUnique(Item);
            return;
        }
        // Room that is kept for a carried item is given up too: the drifter looks for a store anew, or never arrives.
        if (Item.UnreserveMoveToInventory() && finished)
            Log.Warning($"ItemToHaul '{name}' was disposed while it had a inventory space reserved!", Agent);
        if (Item.CancelReservation() && finished) Log.Warning($"ItemToHaul '{name}' was disposed while it was reserved!", Agent);
        Item.Project = null;
    }

    /// <summary>An item that has vanished leaves the work, or the drifter would reach for it again and again.</summary>
    public bool TryDropLostItem()
    {
        if (Item.Inventory.Exists() && Item.Owner.Exists()) return false;
        _projectAssignment.RemoveItemToHaul(this);
        Item.UnreserveMoveToInventory();
        Project.RemoveItem(Item);
        return true;
    }

    /// <summary>For an item that was used up where it lay.</summary>
    public bool Consume()
    {
        if (State != HaulState.Pickup || Item.Inventory.Exists()) return false;
        SetState(HaulState.Finished);
        return true;
    }

    public void Remove()
    {
        Item.TakeFromInventory();
        Item.Inventory = null;
        SetState(HaulState.Finished);
    }

    IEnumerator TransferItemCoroutine(DrifterRigEventType? rigEventType, Activity activity,
        DrifterAttributes.AttributeType modifierType, Inventory inventory, SubInventoryType subInventory)
    {
        if (!inventory.FitsInInventory(Item, subInventory))
        {
            var refusal = $"'{Agent.Name}' was unable to increment state of ItemToHaul '{Item.Properties.Name}' because it " +
                $"does not fit in the current states target inventory '{TargetInventory}->{TargetSubInventory}'!";
            // Hands that are full of what no store takes are no fault of the books; a full destination is.
            if (inventory == Agent.Inventory) Log.Info(refusal, Agent);
            else Log.Error(refusal, Agent);
            yield break;
        }
        var isTaking = inventory.Type is InventoryType.Agent or InventoryType.Boat;
        Agent.UpdateActivity(activity);
        var faced = isTaking ? Item.Owner!.Transform : inventory.ReturnDropOffTarget(subInventory);
        // A heap's object marks where its workers stand, and they have lined up there facing the heap.
        if (!faced.SceneObject.Get<LandmarkSalvageable>().Exists()) Agent.LookAtObject(faced);
        yield return AwaitMarkers(rigEventType, Item.Inventory!.AnimationCycles, modifierType);
        if (!HasValidProject() || Item.Inventory.OrNull() is not { } source) yield break;

        GameManager.WorldManager?.SpawnAndThrowWrackle(ThrowProperties.ReturnTransferProperties(Item, inventory, subInventory));
        AudioManager.Play(Item.Properties.WrackleProperties?.HaulingAudio, source.Transform);
        GameSettings.Instance!.AudioSettings.PlayInventoryTypeSound(source.Type, source.Transform);
        TransferItemToInventory(inventory, subInventory);
    }

    /// <summary>An item changes hands when the drifter's animation says so.</summary>
    IEnumerator AwaitMarkers(DrifterRigEventType? rigEventType, int cycles, DrifterAttributes.AttributeType modifierType)
    {
        var modifier = Agent.Attributes.ReturnAttributeModifier(modifierType);
        var timeout = DRIFTER_RIG_EVENT_TIMEOUT / MathF.Max(modifier, 0.1f);
        (_drifterRigEventType, _drifterEventAmount, _drifterFailsafeTimer) = (rigEventType, 0, 0);
        AnimatorHelper.AddDrifterRigTypeEventListener(Agent, OnDrifterEvent);
        AnimatorHelper.SetFloat(Agent, "Speed Multiplier", modifier);
        try
        {
            while (HasValidProject() && _drifterEventAmount < cycles)
            {
                _drifterFailsafeTimer += Clock.Delta;
                if (_drifterFailsafeTimer >= timeout)
                {
                    Log.Warning($"DrifterRigEvent timed out after {_drifterFailsafeTimer} seconds for '{Agent.Name}' trying to " +
                        $"transfer item '{Item.Properties.LocalizedName}'", Agent);
                    OnDrifterEvent(rigEventType);
                }
                yield return null;
            }
        }
        finally
        {
            AnimatorHelper.RemoveDrifterRigTypeEventListener(Agent, OnDrifterEvent);
            AnimatorHelper.SetFloat(Agent, "Speed Multiplier", 1);
        }
    }

    void OnDrifterEvent(DrifterRigEventType? eventType)
    {
        if (eventType != _drifterRigEventType) return;
        _drifterEventAmount++;
        _drifterFailsafeTimer = 0;
    }
}
