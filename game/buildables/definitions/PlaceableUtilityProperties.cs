/*
 * Puts a tool into the build menu through IPlaceable: choosing it activates its authored cursor,
 * while the questions about unlocking, berths and placing get fixed answers.
 */
namespace WrackleGame;

/// <summary>An entry of the build menu that is a tool, not a building.</summary>
public sealed class PlaceableUtilityProperties : Asset, IPlaceable
{
    [Authored] BuildableCategory _category = null!;
    [Authored] TermRef _name;
    [Authored] TermRef _description;
    [Authored] Sprite? _icon;
    [Authored] CursorProperties _cursorProperties = null!;

    public BuildableCategory Category => _category;
    /// <summary>
    /// Hides the asset's own name, so a caller holding this as an Asset reads that one, while
    /// IPlaceable gives the localized text.
    /// </summary>
    public new string Name => _name.Text;
    public Sprite? Icon => _icon;
    public bool ShowToggle => true;
    public bool IsToggleEnabled => true;

    /// <summary>A tool alone is no reason to show its category.</summary>
    public bool IsCategoryEnabled => false;
    public bool RequiresMooringPoint => false;

    /// <summary>
    /// Without a cursor manager nothing happens, and the callback is not called from here.
    /// </summary>
    public void ActivateCursor(CursorManager.CursorEvent? deactivatedCallback) =>
        GameManager.CursorManager.OrNull()?.Activate(_cursorProperties, deactivatedCallback);

    public string GetDescription() => _description.Text;

    public Sprite? GetIcon() => _icon;

    public string GetTooltip(TooltipBuilder tooltipBuilder) => "";

    public void ShowTooltip(SceneObject trigger, bool delayed) =>
        GameManager.UIManager.OrNull()?.StartBuildableTooltipTimer(this, trigger, delayed);

    public void HideTooltip() => GameManager.UIManager.OrNull()?.ResetBuildableTooltipTimer(this);

    public bool ReturnCanBePlaced(Community community, bool checkResources = true) => true;

    /// <summary>
    /// Empty because ReturnCanBePlaced refuses nothing; a condition added there needs its text
    /// here.
    /// </summary>
    public string ExplainRefusal() => "";
}
