namespace WrackleGame;

/// <summary>Whoever points at debris, or clicks on it, without a buoy in hand is told what fetches it.</summary>
public sealed class PointedDebrisContext : CursorContext, ITooltipProvider
{
    /// <summary>The buoy for all that has its tags, and how to get one.</summary>
    public readonly record struct Advice(
        [field: Authored] MarkerCursorProperties Buoy, [field: Authored] TermRef Text);

    [Authored] float _range = 5;
    [Authored] Advice[] _advice = [];
    /// <summary>In place of a swim in foul water, where the town has the boat for it.</summary>
    [Authored] Advice _dryAdvice;
    /// <summary>With %ITEM%.</summary>
    [Authored] TermRef _atLimit;
    [Authored] WorldAction _interactAction = new(CtlmapConsts.Action.Interact);

    ItemProperties? _kind;

    public override bool Interactable => !WrackleInputManager.HasCrosshair;
    public override Sprite? CrosshairIcon => null;
    public override SelectionLink? SelectionLink => null;

    /// <summary>A talk takes the place of the bar that they hang on, and their keys rest with it.</summary>
    static bool AreBuoysInReach => GameManager.UIManager?.IsUILayerActive(UIElementsLayerID.BottomBar_Game) is true;

    public override bool TryActivate(CursorManager cursorManager)
    {
        var place = CursorManager.BuildingPosition;
        var isOver = Interactable && UIManager.State != UIState.Architect
            && WorldManager.TryReturnClosestWrackleItemProperties(place, _range, out _kind);
        if (!isOver) Deactivate();
        else if (TooltipPanel.Provider != this) TooltipPanel.ShowTooltip(this, delayed: true);
        return isOver;
    }

    public override void Deactivate()
    {
        _kind = null;
        TooltipPanel.HideTooltip(this);
    }

    /// <summary>A click is a question, too, and is answered at once.</summary>
    public override void EnableRadialMenu()
    {
        if (_interactAction.GetButtonDown()) TooltipPanel.ShowTooltip(this, delayed: false);
    }

    public string GetTooltip(TooltipBuilder tooltipBuilder)
    {
        if (_kind is not { } kind) return "";
        return IsInCircle() || !AreBuoysInReach ? kind.NameTerm.Text : $"{kind.NameTerm.Text}\n{Advise(kind)}";
    }

    string Advise(ItemProperties kind)
    {
        if (GameManager.ResourceManager!.IsLeftInTheSea(kind))
            return _atLimit.Text.Replace("%ITEM%", kind.LocalizedName, StringComparison.Ordinal);
        var (place, advice) = (CursorManager.BuildingPosition,
            Array.Find(_advice, advice => kind.HasAllTags(advice.Buoy.AllowedItemTags)));
        var isSwim = advice.Buoy is SwimmingMarkerCursorProperties;
        if (isSwim && FoulWater.IsHere && Community.PlayerCommunity!.ReturnHasBoatOfType(BoatType.SalvagingBoat))
            (advice, isSwim) = (_dryAdvice, false);
        if (!advice.Buoy.ReturnIsInWorldManagerRadius(place)) return advice.Buoy.ReturnOutOfRange(place).Text;
        return isSwim ? FoulWater.Warn(advice.Text.Text) : advice.Text.Text;
    }

    /// <summary>Somebody fetches it anyway.</summary>
    static bool IsInCircle() => Community.PlayerCommunity?.Markers
        .Exists(buoy => buoy.Transform.Position.IsInRangeXZ(CursorManager.BuildingPosition, buoy.Radius)) ?? false;
}
