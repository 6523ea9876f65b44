using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

public enum ILandmarkActionStates { Hidden = 0, Inactive = 1, Active = 2, Completed = 3 }

public sealed class ILandmarkActionEvent : Signal<ILandmarkAction>;

/// <summary>Something that drifters can be sent to do at a landmark, as panels see it.</summary>
public interface ILandmarkAction
{
    ILandmarkActionStates State { get; }
    Project? Project { get; }
    bool UseBoat { get; set; }
    int MooringPointCount { get; }
    int AssignmentLimitMinimum { get; }
    int AssignmentLimitMaximum { get; }
    int AssignmentLimit { get; }
    bool IsCompleted { get; }

    /// <summary>True once, at the first reading after it was completed.</summary>
    bool WasCompleted { get; }

    ILandmarkActionEvent UpdatedEvent { get; }
    TermRef Title { get; }
    TermRef ActivateText { get; }

    void SetAssignmentLimit(int limit);

    /// <summary>Starts or stops the work after the player has changed what is wanted.</summary>
    void UpdateState();

    void Activate();

    void Deactivate();

    bool ReturnIsInteractable();

    bool TryReturnInteractableTooltip(out TermRef tooltip);

    float ReturnProgress();
}

/// <summary>One line of the landmark panel that can be ticked, perhaps after a price is paid.</summary>
public interface ILandmarkActionToggleable : IToggleable
{
    string Label { get; }
    bool Unlocked { get; }

    IEnumerator Unlock();

    bool TryReturnRequiredItemAndCost([NotNullWhen(true)] out ItemProperties? item, out int cost);
}

public static class LandmarkActionToggleables
{
    /// <summary>Takes the whole price from the town's stores, or nothing.</summary>
    public static bool TryPayPrice(this ILandmarkActionToggleable toggleable)
    {
        if (!toggleable.TryReturnRequiredItemAndCost(out var kind, out var cost)
            || !Community.PlayerCommunity!.Inventory.TryReserveItems(kind, cost, out var price))
            return false;
        foreach (var item in price) item.GiveUp();
        return true;
    }
}
