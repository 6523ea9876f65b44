namespace WrackleGame;

/// <summary>
/// How the architect carries one kind of thing. A strategy holds one at a time, from its Activate until it is removed.
/// </summary>
public interface IMoveBuildablePreviewStrategy
{
    /// <summary>What the carried thing is stored under.</summary>
    IPlaceable Placeable { get; }

    /// <summary>As of the last update of the preview.</summary>
    bool CanPlace { get; }

    void UpdateConstructionPreview();

    /// <summary>A click on a good place; false when the thing is still carried afterwards.</summary>
    bool MoveBuildable();

    void StoreBuildable(bool toggleCategory);

    /// <summary>It was taken from the store right after another of its kind was put down.</summary>
    void ContinuousBuilding() { }

    /// <summary>Takes the preview away, once the thing is put down or stored.</summary>
    void Remove();
}
