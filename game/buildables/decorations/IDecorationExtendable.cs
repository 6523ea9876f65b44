namespace WrackleGame;

/// <summary>A component that gives a decoration something to do.</summary>
public interface IDecorationExtendable : IAlive
{
    Decoration? Decoration { get; }
    bool Active { get; }

    void Initialize(Decoration decoration);

    void Finish() { }

    /// <summary>The decoration has moved to the upgrade of its building.</summary>
    void Upgrade(Decoration decoration) { }

    void OnDeconstruct() { }

    void Remove() { }

    bool CanBeDeconstructed() => true;

    string GetDescription(string text) => text;
}

/// <summary>The one component of a decoration that has state of its own to save, such as a growing crop.</summary>
public interface IDecorationBehaviour : IAlive
{
    /// <summary>The decoration is finished.</summary>
    void Initialize();

    IDecoBehaviourPersistentData? GetPersistentData();
}

public interface IDecoBehaviourPersistentData
{
    void Restore(IDecorationBehaviour behaviour, DecorationProperties decorationProperties);

    void RestoreReferences() { }

    void PopulateReferences() { }
}
