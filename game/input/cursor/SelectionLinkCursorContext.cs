using System.Collections;

namespace WrackleGame;

/// <summary>The context of things that can be chosen: it outlines what the pointer rests on and lets it explain itself.</summary>
public sealed class SelectionLinkCursorContext : CursorContext
{
    /// <summary>For one type of object.</summary>
    public sealed class ObjectTypeActions
    {
        [Authored] ObjectType _objectType;
        [Authored] Sprite? _sprite;
        [Authored] ActionBase[] _actions = [];

        public ObjectType ObjectType => _objectType;

        /// <summary>In the crosshair.</summary>
        public Sprite? Sprite => _sprite;
        public IReadOnlyList<ActionBase> Actions => _actions;
    }

    [Authored] ObjectTypeActions[] _objectTypeSettings = [];
    [Authored] WorldAction _selectAction = new(CtlmapConsts.Action.Interact);
    [Authored] WorldAction _contextMenuAction = new(CtlmapConsts.Action.Interact);

    SelectionLink? _selectionLink, _interactSelectionLink;
    ObjectTypeActions? _actions;

    public override Sprite? CrosshairIcon => _actions?.Sprite;

    public override SelectionLink? SelectionLink => _selectionLink.OrNull();

    /// <summary>All of its type; none where none of them applies to the thing.</summary>
    public override IReadOnlyList<ActionBase> Actions =>
        _actions is { Actions: var all } && all.Any(static action => action.IsEnabled) ? all : [];

    /// <summary>What can be done with the link; its actions work on it from now on.</summary>
    public ObjectTypeActions? ReturnObjectTypeSettings(SelectionLink link)
    {
        var settings = Array.Find(_objectTypeSettings, settings => settings.ObjectType == link.Type);
        foreach (var action in settings?.Actions ?? [])
            if (action is SelectionLinkActionBase own) own.SetContext(link);
        return settings;
    }

    public override bool TryActivate(CursorManager cursorManager)
    {
        if (cursorManager.SelectionLink.OrNull() is not { } link)
        {
            ClearSelectionLink();
            return false;
        }
        if (link != _selectionLink) Hover(link, cursorManager);
        link.UpdateCursor(hasHit: true);
        return true;
    }

    public override void Deactivate() => ClearSelectionLink();

    /// <summary>A tap chooses the thing, a longer press opens its ring of actions.</summary>
    public override void EnableRadialMenu()
    {
        if (RadialMenu.IsEnabled) return;
        if (_selectAction.GetButtonDown()) _interactSelectionLink = _selectionLink;
        else if (_contextMenuAction.GetButtonShortPress()) RadialMenu.Enable(this);
        else if (_selectAction.GetButtonUp() && _interactSelectionLink.Exists() && _interactSelectionLink == _selectionLink)
            Selector.Select(_interactSelectionLink);
    }

    public void ClearSelectionLink()
    {
        // What was pressed before a window opened must not answer to the release that closes it.
        _interactSelectionLink = null;
        if (_selectionLink is not { }) return;
        if (_selectionLink.Exists()) _selectionLink.UpdateCursor(hasHit: false);
        _selectionLink = null;
        _actions = null;
        UIManager.DisableCtlmapActionInfoContext(this);
        GameManager.HighlightManager?.ResetOutlineHover();
    }

    void Hover(SelectionLink link, CursorManager cursorManager)
    {
        if (_selectionLink.Exists()) _selectionLink.UpdateCursor(hasHit: false);
        _selectionLink = link;
        _actions = UIManager.State == UIState.Architect ? null : ReturnObjectTypeSettings(link);
        if (UIManager.State != UIState.Architect)
            cursorManager.StartRoutine(TooltipCoroutine(link, cursorManager.Settings.TooltipDelay));
        GameManager.HighlightManager?.ResetOutlineHover();
        GameManager.HighlightManager?.AddOutlineHover(link);
        if (CtlmapActionInfoBar.Instance is not { } hints) return;
        hints.AddActionToContext(this, _selectAction);
        if (Actions.Count > 0) hints.AddActionToContext(this, _contextMenuAction);
        else hints.RemoveActionsFromContext(this, _contextMenuAction);
    }

    // A window, the ring or the thing's own panel may open while the pointer rests, and the tooltip would lie on top.
    bool WantsTooltip(SelectionLink link) =>
        link.Exists() && link == _selectionLink && link != Selector.Selection
        && !RadialMenu.IsEnabled && WrackleInputManager.Front < Front.Window;

    IEnumerator TooltipCoroutine(SelectionLink link, float delay)
    {
        yield return Wait.RealSeconds(delay);
        if (!WantsTooltip(link) || !link.ShowTooltip()) yield break;
        var shown = TooltipPanel.Provider;
        while (WantsTooltip(link)) yield return null;
        // The pointer may have gone straight on to a button, whose tooltip must stay.
        if (shown is not null) TooltipPanel.HideTooltip(shown);
    }
}
