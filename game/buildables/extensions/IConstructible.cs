namespace WrackleGame;

/// <summary>Something that drifters build and take down: a building or a decoration.</summary>
public interface IConstructible : IPathfindingNodeProvider, IAlive
{
    string Name { get; }
    PlaceableProperties Properties { get; }
    ConstructibleStatus StatusHolder { get; }
    Inventory Inventory { get; }
    Community Community { get; }
    SceneObject SceneObject { get; }

    void FinishConstruction(bool restored);

    void RemoveConstructible();

    /// <summary>Shows how far it is built, 0 to 1.</summary>
    void SetProgress(float progress);

    void DetachBuildingAgents() { }

    bool CanBeSalvaged() => true;

    /// <summary>The text is what the salvage button says, whatever the answer.</summary>
    bool CanBeDeconstructed(out TermRef error);

    bool IsInConstruction();

    /// <summary>Its extensions that may be in trouble.</summary>
    IEnumerable<BuildableExtendableBase> Reporters => [];
}
