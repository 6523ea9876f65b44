namespace WrackleGame;

// Where the box stands. A lesson tells the player to use the dock and the drawer, so it keeps clear of both.
public sealed partial class DialoguePanel
{
    const float Gap = 10;

    /// <summary>More than touch buttons ask for on any screen, or they would move a little.</summary>
    const float ButtonGap = 12;

    /// <summary>The box lies over other windows, but gives way to these.</summary>
    [Authored] List<PanelID> _yieldsTo = [];

    /// <summary>Makes room for the cards to build from.</summary>
    [Authored] float _liftOverDrawer;

    /// <summary>On the chart it stands in the corner: the town and the ring with its signs have the middle.</summary>
    [Authored] float _dropOnChart;

    /// <summary>Takes the place of the bottom bar when that is hidden or covered, and leaves what is above in view.</summary>
    [Authored] float _dropWithoutBar;

    /// <summary>Of the speaker's name, above the box.</summary>
    [Authored] float _nameHeight;

    /// <summary>Of the box on the chart or a window, and while the player builds or does as told: then he needs to see.</summary>
    [Authored] float _waitingScale = 0.68f;

    /// <summary>The least to which it shrinks to fit between the drawer and the dock.</summary>
    [Authored] float _squeezedScale = 0.8f;

    /// <summary>
    /// A line that waits for a deed and has been clicked away. It stays away, also when others were heard meanwhile, until more
    /// of what it waits for is done.
    /// </summary>
    (DialogueNodeProperties Line, int ConditionsMet)? _putAside;

    /// <summary>Where the mouse lay on the box in the last frame.</summary>
    Vector2? _wasPointedAt;

    /// <summary>The current line leaves the dock to the player.</summary>
    public bool LeavesDockInSight => CurrentDialogue is not null && !HidesDock;

    public bool HidesDock => Hides(UIElementsLayerID.Panels_Background);

    /// <summary>What the box takes up at the foot of the screen while a window is open.</summary>
    public float HeightBelowWindow
    {
        get
        {
            if (!IsShown || _box.Alpha == 0 || !UIManager.IsWindowOpen) return 0;
            var frame = (RectTransform)_boxSelectableGroup.Transform;
            return frame.AnchoredPosition.Y - _dropWithoutBar + (frame.Height + _nameHeight) * _waitingScale;
        }
    }

    /// <summary>On the screen: what is said, and by whom.</summary>
    public Rect? AreaToRead => IsShown && _box.Alpha > 0 && _currentPanelElements is { } look
        ? look.Typewriter.RectTransform.ScreenRect.Include(look.SpeakerName.RectTransform.ScreenRect)
        : null;

    /// <summary>A scene that hides the chart and all its signs has the whole picture to itself.</summary>
    bool IsChartInSight => IsMapOpen && !Hides(UIElementsLayerID.HUD);

    bool Hides(UIElementsLayerID layer) => (CurrentDialogue?.CurrentDialoguePanelOptions?.HideUILayers & layer) == layer;

    bool IsPutAside => CurrentDialogue?.CurrentNode is { } node && _putAside is { } aside
        && aside == (node.Properties, node.CountConditionsMet());

    void UpdateBox()
    {
        var canGoOn = CurrentDialogue?.CanProgressDialogue() ?? false;
        var staysUntilDone = !canGoOn && CurrentDialogue?.CurrentNode is DialogueNodeSentence;
        var isPutAside = staysUntilDone && IsPutAside;
        if (isPutAside)
        {
            // It may have come back after another talk.
            _currentPanelElements?.Typewriter.Skip();
            GameSpeedManager.SetFlag(GameSpeedFlags.Talk, false);
        }
        // A line that stays would lie on a window for as long as that is open.
        var givesWay = isPutAside || (staysUntilDone && UIManager.IsWindowOpen);
        // A talk that had nothing left to say never shows an empty box.
        var isInFront = !givesWay && !_shouldCloseAtEndOfFrame && !_yieldsTo.Exists(UI.IsPanelOpen);
        _box.Alpha = isInFront ? 1 : 0;
        if (_box.Interactable != isInFront) _box.Interactable = _box.CatchesPointer = isInFront;
        var isObeyed = IsObeyed;
        _boxSelectableGroup.Enabled = isInFront && (canGoOn || IsTyping) && !isObeyed;
        if (CurrentDialogue is not null)
        {
            PlaceBox(isWaiting: (staysUntilDone && !IsTyping) || isObeyed || IsChartInSight || UIManager.IsWindowOpen
                || UIManager.State == UIState.Building);
        }
        if (_currentPanelElements is not { } look) return;
        // The stick that moves the view would select it.
        look.Panel.Navigation = new(_boxSelectableGroup.Enabled ? NavigationMode.Automatic : NavigationMode.None);
        var hasKey = isObeyed ? HasOpenedPanel || !HasInHand : _keepsKey;
        look.ProgressKey.SetActive((canGoOn || IsTyping) && hasKey);
        look.ProgressArrow.SceneObject.SetActive(canGoOn && !IsTyping && !isObeyed && !hasKey);
        look.ProgressArrow.Color = Color.White with { A = 0.75f + 0.25f * (float)Math.Sin(Clock.UnscaledNow * 5) };
    }

    void PlaceBox(bool isWaiting)
    {
        var (screen, frame) = (RectTransform.Rect.Grow(-Gap), (RectTransform)_boxSelectableGroup.Transform);
        var (drawerEnd, right) = FindFreeSpan(screen);
        var foot = RectTransform.Rect.Y + frame.AnchoredPosition.Y;
        var buttons = ButtonsInHand(below: foot + frame.Height + _liftOverDrawer);
        foreach (var area in buttons)
            if (area.X > 0) right = MathF.Min(right, area.X - ButtonGap);
        var isOverDrawer = drawerEnd > screen.X && right - drawerEnd < frame.Width * _squeezedScale;
        var left = isOverDrawer ? screen.X : drawerEnd;
        foreach (var area in buttons)
            if (area.Max.X < 0) left = MathF.Max(left, area.Max.X + ButtonGap);

        var scale = Math.Clamp((right - left) / frame.Width, _squeezedScale, 1);
        if (isWaiting) scale = MathF.Max(_waitingScale, MathF.Min(scale, frame.LocalScale.X) - Clock.UnscaledDelta);
        if (scale != frame.LocalScale.X) frame.LocalScale = new(scale);

        var half = frame.Width * scale / 2;
        var isBarInSight = !UIManager.IsWindowOpen && UI.IsUILayerActive(UIElementsLayerID.BottomBar_Game);
        var isOnChart = IsChartInSight && !UIManager.IsWindowOpen;
        // A gamepad's hints for a window reach past the middle, and change with what is selected.
        var isBesideHints = UIManager.IsWindowOpen && WrackleInputManager.IsJoystick;
        var x = MathF.Max(left + half, isOnChart || isBesideHints ? left : MathF.Min(0, right - half));
        var drop = isOnChart ? _dropOnChart : isBarInSight ? 0 : _dropWithoutBar;
        // As if it were at its largest: it mustn't hop while it shrinks.
        var isOverHints = !UIManager.IsWindowOpen && HintsReach(x + frame.Width / 2);
        var lift = isOverDrawer && !isOnChart ? _liftOverDrawer : isOverHints ? 0 : -drop;
        // Between a drawer and a dock there may be no room beside them.
        foreach (var area in buttons.Concat(PromptsInTown()).OrderBy(static area => area.Max.Y))
            if (area.Overlaps(new(x - half, foot + lift, half * 2, frame.Height * scale))) lift = area.Max.Y + ButtonGap - foot;
        _box.RectTransform.AnchoredPosition = new(x, lift);
        KeepPointer(frame.ScreenRect);
    }

    /// <summary>Whoever rests on the box while it moves away, as when the dock closes, means the talk by the next one.</summary>
    void KeepPointer(Rect box)
    {
        var pointer = Mouse.Position;
        var isPointedAt = _box.Interactable && EventSystem.Current is { HasMouse: true } && box.Contains(pointer);
        if (_wasPointedAt?.Near(pointer) == true && !isPointedAt && _box.Interactable) Spot.Place(pointer);
        _wasPointedAt = isPointedAt ? pointer : null;
    }

    /// <summary>
    /// Those for fingers are pressed again and again, and those for a course at any time: they must stay where they are, whoever
    /// begins to talk.
    /// </summary>
    List<Rect> ButtonsInHand(float below)
    {
        var areas = WrackleMobileControls.AreasInHand;
        if (IsMapOpen) areas = areas.Append(UI.WorldMapCanvas!.CourseButtons);
        return [.. areas.Select(ToLocal).Where(area => area.Y < below)];
    }

    /// <summary>They keep their places at the right edge, also when the box fills all the room beside a drawer.</summary>
    IEnumerable<Rect> PromptsInTown() => IsMapOpen || UIManager.IsWindowOpen ? []
        : new[] { _advancePrompt, _navigationPrompt }.Where(prompt => prompt.SceneObject.ActiveSelf)
            .Select(prompt => ToLocal(prompt.RectTransform.ScreenRect));

    /// <summary>Those for a tool in hand can be a long row. The box stands above it, as above the bottom bar.</summary>
    bool HintsReach(float boxEnd)
    {
        var hints = IsMapOpen ? UI.WorldMapCanvas!.Hints : _hints;
        return hints is { IsEmpty: false, IsActiveAndEnabled: true }
            && ToLocalX(hints.RectTransform.ScreenRect.Min) < boxEnd + Gap;
    }

    /// <summary>Between what the drawer covers at the left and the dock at the right, or below the part of a window.</summary>
    (float Left, float Right) FindFreeSpan(Rect screen)
    {
        var (left, right) = (screen.X, screen.Max.X);
        foreach (var container in UI.OpenPanels)
        {
            if (container.YieldingPart is { } part)
            {
                left = MathF.Max(left, ToLocalX(part.ScreenRect.Min));
                right = MathF.Min(right, ToLocalX(part.ScreenRect.Max));
                continue;
            }
            if (container.OpenPanel.OrNull() is not { SceneObject.ActiveInHierarchy: true } panel
                || container.GetInParents<UIElementsLayer>() is not { LayerID: UIElementsLayerID.Panels_Background })
                continue;
            if (panel is BuildableCreation drawer) left = ToLocalX(drawer.Board.ScreenRect.Max) + Gap;
            else right = MathF.Min(right, ToLocalX(container.RectTransform.ScreenRect.Min) - Gap);
        }
        return (left, right);
    }

    float ToLocalX(Vector2 screenPoint) => ToLocal(screenPoint).X;

    Rect ToLocal(Rect onScreen) => Rect.Between(ToLocal(onScreen.Min), ToLocal(onScreen.Max));

    Vector2 ToLocal(Vector2 screenPoint) => RectTransform.ScreenToLocal(screenPoint, out var local) ? local : default;
}
