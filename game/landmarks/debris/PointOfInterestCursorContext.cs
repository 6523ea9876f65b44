namespace WrackleGame;

/// <summary>With a gamepad's crosshair near debris, one press offers the buoys.</summary>
public sealed class PointOfInterestCursorContext : CursorContext
{
    /// <summary>How the crosshair looks over items that have one of the tags.</summary>
    public readonly record struct ItemTagSettings(
        [field: Authored] Item.Tags ItemTag, [field: Authored] Sprite? Sprite, [field: Authored] CursorState CursorState);

    [Authored] float _range = 10;
    [Authored] MarkerAction[] _actions = [];
    [Authored] ItemTagSettings[] _settings = [];
    [Authored] WorldAction _interactAction = new(CtlmapConsts.Action.Interact);

    Sprite? _crosshairSprite;

    public override Sprite? CrosshairIcon => _crosshairSprite;
    public override SelectionLink? SelectionLink => null;
    public override IReadOnlyList<ActionBase> Actions => _actions;

    public override bool TryActivate(CursorManager cursorManager)
    {
        var place = CursorManager.BuildingPosition;
        if (!Interactable || !WorldManager.TryReturnClosestWrackleItemProperties(place, _range, out var kind))
        {
            Deactivate();
            return false;
        }
        var look = Array.Find(_settings, settings => kind.HasAnyTag(settings.ItemTag));
        _crosshairSprite = look.Sprite;
        CursorManager.SetCursorState(look.CursorState);
        UIManager.AddCtlmapActionInfoToContext(this, _interactAction);
        return true;
    }

    public override void Deactivate()
    {
        CtlmapActionInfoBar.Instance?.DisableContext(this);
        _crosshairSprite = null;
    }

    public override void EnableRadialMenu()
    {
        if (!RadialMenu.IsEnabled && _interactAction.GetButtonDown()) RadialMenu.Enable(this);
    }
}
