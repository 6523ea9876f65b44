/*
 * Gives building extensions neutral answers to the building's calls, so that a subclass overrides
 * only what concerns it. Initialize stores the building and has to run before anything that reads
 * Buildable, such as IsEnabled or ShowWorkStatus. Activate and Deactivate flip Active, which
 * IsEnabled combines with the component's own state and the build phase. Malfunctions are gathered
 * in a private list, and listeners hear of changes through MalfunctionsUpdated.
 */
namespace WrackleGame;

/// <summary>The usual base of an extension: it knows its building, is on or off, and can report malfunctions.</summary>
public abstract class BuildableExtendableBase : SceneBehaviour, IBuildableExtendable
{
    readonly MalfunctionList _malfunctions = new();

    public Buildable Buildable { get; private set; } = null!;
    public bool Active { get; protected set; }
    public Signal MalfunctionsUpdated { get; } = new();
    public virtual AssignmentType Duties => AssignmentType.None;

    /// <summary>
    /// An override must call this one or set nothing that needs Buildable, which stays null until
    /// then.
    /// </summary>
    public virtual void Initialize(Buildable buildable, bool restored = false) => Buildable = buildable;
    public virtual void Finish(bool restored = false) { }
    public virtual void Remove() { }
    public virtual void Activate() => Active = true;
    public virtual void Deactivate() => Active = false;
    public virtual void Shutdown() { }
    public virtual void OnDeconstruct() { }
    public virtual void Upgrade(Buildable buildable) { }
    /// <summary>
    /// Stricter than the interface's default, which leaves out the component's own Enabled. A
    /// building that is still under construction gives false even after Activate.
    /// </summary>
    public virtual bool IsEnabled() => Enabled && Active && Buildable.BuildPhase == BuildPhase.Finished;
    public virtual bool CanBeDeconstructed() => true;
    public virtual bool CanBeSalvaged() => true;
    /// <summary>
    /// Falls back on the version without a list, as CanBeUpgraded does, so overriding that one
    /// alone changes all three answers.
    /// </summary>
    public virtual bool CanBeSalvaged(List<Buildable> walkwayPontons) => CanBeSalvaged();
    public virtual bool CanBeUpgraded() => CanBeSalvaged();
    public virtual IBuildableExtendablePersistentData? ReturnPersistentData() => null;
    public virtual void PopulateReferences(IBuildableExtendablePersistentData persistentData) { }
    public virtual void Restore(IBuildableExtendablePersistentData persistentData) { }
    public virtual void RestoreReferences(IBuildableExtendablePersistentData persistentData) { }
    public virtual string ReturnDescription(string text) => text;
    public virtual float ReturnWeight() => 0;
    public virtual List<Agent> GetWorkers(List<Agent> workers) => workers;

    public void SetMalfunction(PlaceableAlertProperties alert, bool holds, Asset? subject = null)
    {
        // Set tells whether the list changed; repeating the same report, even every frame,
        // therefore raises no signal unless Set says so.
        if (_malfunctions.Set(alert, holds, subject)) UpdateMalfunctions();
    }

    /// <param name="alert">What is told while there is a subject.</param>
    /// <param name="subject">What it is about.</param>
    public void SetMalfunction(PlaceableAlertProperties alert, Asset? subject) =>
        SetMalfunction(alert, subject is not null, subject);

    public void RemoveAllMalfunctions()
    {
        // Listeners are told even if the list was empty already, unlike in SetMalfunction.
        _malfunctions.Clear();
        UpdateMalfunctions();
    }

    public void UpdateMalfunctions() => MalfunctionsUpdated.Raise();

    public virtual void PopulateMalfunctions(
        List<Malfunction> malfunctions, PlaceableAlertProperties.AlertType minimumAlertType) =>
        _malfunctions.Populate(malfunctions, minimumAlertType);

    /// <summary>What it waits for, though nothing is wrong.</summary>
    protected virtual PlaceableAlertProperties ReturnIdleStatus() => BuildableSettings.Current.StatusIdleProperties;

    /// <summary>A building that is switched off or being taken down keeps the status which says so.</summary>
    protected void ShowWorkStatus(bool isWorking)
    {
        if (IsEnabled()) Buildable.SetStatus(isWorking ? BuildableSettings.Current.StatusWorkingProperties : ReturnIdleStatus());
    }
}
