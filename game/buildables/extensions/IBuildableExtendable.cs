namespace WrackleGame;

/// <summary>A component that gives a building something to do. The building calls its extensions in hierarchy order.</summary>
public interface IBuildableExtendable : IAlive
{
    Buildable Buildable { get; }

    /// <summary>Switched on.</summary>
    bool Active { get; }

    /// <summary>By which drifters work here. Also asked of a template.</summary>
    AssignmentType Duties => AssignmentType.None;

    /// <summary>The building was placed, or made again from a save.</summary>
    void Initialize(Buildable buildable, bool restored = false);

    /// <summary>Also on loading, and again after a cancelled salvage or upgrade.</summary>
    void Finish(bool restored = false) { }

    void Remove() { }

    void Activate() { }

    void Deactivate() { }

    /// <summary>Salvage or an upgrade was ordered: stop working.</summary>
    void Shutdown() { }

    /// <summary>The first plank is about to come off.</summary>
    void OnDeconstruct() { }

    /// <summary>The building gives way to this one: hand over.</summary>
    void Upgrade(Buildable buildable) { }

    bool IsEnabled() => Active && Buildable.BuildPhase == BuildPhase.Finished;

    /// <summary>Whether the player may order salvage.</summary>
    bool CanBeDeconstructed() => true;

    /// <summary>Whether an ordered salvage can begin now; asked every frame until it can.</summary>
    bool CanBeSalvaged() => true;

    /// <summary>The same, adding the pontoons that would go too.</summary>
    bool CanBeSalvaged(List<Buildable> walkwayPontons) => CanBeSalvaged();

    bool CanBeUpgraded() => CanBeSalvaged();

    /// <summary>None when there is nothing to save.</summary>
    IBuildableExtendablePersistentData? ReturnPersistentData() => null;

    void PopulateReferences(IBuildableExtendablePersistentData persistentData) { }

    void Restore(IBuildableExtendablePersistentData persistentData) { }

    void RestoreReferences(IBuildableExtendablePersistentData persistentData) { }

    /// <summary>Also asked of a template, whose hooks never ran.</summary>
    string ReturnDescription(string text) => text;

    float ReturnWeight() => 0;

    /// <summary>Adds the drifters who work here.</summary>
    List<Agent> GetWorkers(List<Agent> workers) => workers;
}
