namespace WrackleGame;

/// <summary>An entry of the build menu: a building, a decoration or a tool.</summary>
public interface IPlaceable : IIconProvider
{
    BuildableCategory Category { get; }
    string Name { get; }
    Sprite? Icon { get; }
    bool ShowToggle { get; }
    bool IsToggleEnabled { get; }
    bool IsCategoryEnabled { get; }
    bool RequiresMooringPoint { get; }

    /// <summary>Switches the cursor to this entry's placing mode.</summary>
    void ActivateCursor(CursorManager.CursorEvent? deactivatedCallback);

    string GetDescription();

    bool ReturnCanBePlaced(Community community, bool checkResources = true);

    /// <summary>The first thing that it lacks while it can't be placed.</summary>
    string ExplainRefusal();
}
