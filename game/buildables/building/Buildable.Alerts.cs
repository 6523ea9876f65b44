namespace WrackleGame;

/// <summary>What the building reports: one status, and any number of malfunctions of its own and of its extensions.</summary>
public sealed partial class Buildable
{
    public ConstructibleStatus StatusHolder { get; } = new();
    public PlaceableAlertProperties? Status => StatusHolder.Status;

    /// <summary>Raised once after a frame in which the status or the malfunctions changed.</summary>
    public Signal MalfunctionUpdatedEvent => StatusHolder.OnMalfunctionsUpdated;

    IEnumerable<BuildableExtendableBase> IConstructible.Reporters => _buildableExtendables.OfType<BuildableExtendableBase>();

    public void UpdateBuildPhaseStatus()
    {
        SetStatus(Shared.ReturnStatus(BuildPhase, AssignedProject is { Assignments.Count: > 0 }, CancelConstructionAfterHaul));
        BuildableEvent.Dispatch(GameEventType.BuildPhaseUpdated, this);
    }

    public void SetStatus(PlaceableAlertProperties status) => StatusHolder.SetStatus(status);

    public void SetMalfunction(PlaceableAlertProperties alert, bool holds, Asset? subject = null) =>
        StatusHolder.SetMalfunction(alert, holds, subject);

    public void RemoveAllMalfunctions() => StatusHolder.RemoveAllMalfunctions();

    public void PopulateMalfunctions(List<Malfunction> malfunctions, PlaceableAlertProperties.AlertType minimumAlertType) =>
        StatusHolder.PopulateMalfunctions(malfunctions, minimumAlertType);
}
