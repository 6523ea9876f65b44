namespace WrackleGame;

/// <summary>Something that a press of "cancel" closes.</summary>
public interface ICancelable : IAlive
{
    Front Front { get; }

    /// <summary>True when it took the press.</summary>
    bool TryCancel();
}

/// <summary>What "cancel" closes: always what lies in front, and the game menu opens when nothing is left.</summary>
public sealed partial class WrackleInputManager
{
    /// <summary>How far the camera may drift during a click.</summary>
    const float StillCamera = 0.25f;

    [Authored] ActionRef _gameMenuAction = CtlmapConsts.Action.Escape;
    [Authored] ActionRef _mouseCancelActionID = CtlmapConsts.Action.UICancelMouse;
    [Authored] float _mouseCancelActionTabExpireIn = 0.7f;

    readonly List<ICancelable> _cancelStack = new(4);
    Vector2 _mouseCancelDownCamera;
    int _tookCancelIn = -1;

    /// <summary>Nothing behind what lies in front. Of those that lie equally far, the one that came last.</summary>
    [OnlyAlive]
    ICancelable? FrontCancelable
    {
        get
        {
            _cancelStack.RemoveAll(static cancelable => !cancelable.Exists());
            var front = _cancelStack.Where(static open => open.Front >= Front).OrderBy(static open => open.Front).LastOrDefault();
            // A tool hears no button of a gamepad while a panel or the notices hold them: those close first.
            return front is CursorManager && UIManager.HasFlagsSet(PanelContainerFlags.BlockCursorContext)
                ? _cancelStack.FindLast(static open => open.Front == Front.Panel).OrNull() ?? front
                : front;
        }
    }

    /// <summary>Something is open that "cancel" closes.</summary>
    public static bool CanCancel => Instance is { } facade && facade.FrontCancelable.Exists();

    /// <summary>On top of its equals, unless it is on the stack already.</summary>
    public static void PushCancelable(ICancelable cancelable)
    {
        if (Instance is { } facade && !facade._cancelStack.Contains(cancelable)) facade._cancelStack.Add(cancelable);
    }

    public static void RemoveCancelable(ICancelable cancelable) => Instance?._cancelStack.Remove(cancelable);

    public static bool GetUICancel(bool ignoreAllowCancel)
    {
        if (Instance is not { } facade || facade.HasTakenCancel || !ignoreAllowCancel && !UIManager.AllowCancel) return false;
        return Module is { } module && CtlmapPlayer.WentDown(module.CancelAction) || facade.GetMouseUICancel();
    }

    /// <summary>For a window that reads "cancel" itself: nothing else sees this press.</summary>
    public static bool TryTakeUICancel()
    {
        if (!GetUICancel(ignoreAllowCancel: true)) return false;
        Instance!._tookCancelIn = Frame.Number;
        return true;
    }

    /// <summary>What a press of "cancel" does, for buttons on the screen.</summary>
    public static void CancelTopmost() => Instance?.FrontCancelable?.TryCancel();

    /// <summary>Whether the action sits on the same button as "cancel", on what the player holds.</summary>
    public static bool IsMappedToUICancel(int actionId)
    {
        if (Module is not { } module || GetFirstBinding(actionId) is not { } binding) return false;
        foreach (var cancel in CtlmapPlayer.BindingsOf(module.CancelAction))
            if (cancel.Element == binding.Element) return true;
        return false;
    }

    /// <summary>The right button was let go after turning the camera or resting: no click, so nothing is cancelled.</summary>
    public static bool IsMouseDragEnd() =>
        Instance is { } facade && CtlmapPlayer.WentUp(facade._mouseCancelActionID) && !facade.IsMouseCancelClick();

    /// <summary>A list or a page inside a window that took the press keeps the window open.</summary>
    bool HasTakenCancel => _tookCancelIn == Frame.Number || EventSystem.Current is { HasUsedCancel: true };

    bool IsMouseCancelClick() => CtlmapPlayer.IsTimedPressUp(_mouseCancelActionID, 0, _mouseCancelActionTabExpireIn)
        && Vector2.Distance(_mouseCancelDownCamera, CameraPlace) < StillCamera;

    // Seen from what it follows: a drifter who walks away under the camera is no drag.
    static Vector2 CameraPlace => CameraController.OwnPlace.Vector2TopDown();

    bool GetMouseUICancel() =>
        IsMouseCancelClick() && !CursorManager.WasActiveThisFrame() && !IsPointerOverUI;

    protected override void OnFrame()
    {
        GoOnWithGamepad();
        HandleHotkeys();
        WatchStick();
        if (CtlmapPlayer.WentDown(_mouseCancelActionID)) _mouseCancelDownCamera = CameraPlace;
        // A window, a question or a text field took the key: the tool stays in hand when it comes up.
        if (HandleCancel() && (GetButtonDown(_gameMenuAction) || GetButtonDown(CtlmapConsts.Action.UICancel)))
            _meantSince = Frame.Number + 1;
    }

    /// <summary>False when a press of this frame is left to the tool in hand.</summary>
    bool HandleCancel()
    {
        // A question and a text field read the key themselves.
        var isTaken = HasTakenCancel || !PopUpDialog.CanPopup || UIManager.State == UIState.Typing;
        if (isTaken || LoadingScreen.IsShown) return true;
        var front = FrontCancelable;
        var isMenuKey = GetButtonDown(_gameMenuAction);
        // On the chart the menu's key leads back, as the button in the corner says.
        var isCancelled = GetUICancel(false) || isMenuKey && CornerMenuButton.LeadsToTown && UIManager.AllowCancel;
        // A tool reads both keys when they come up; the windows that it was taken from stay open.
        if (front is CursorManager { Properties: { } tool } && (isCancelled || isMenuKey && tool.CanBeDeactivated)) return false;
        if (isCancelled && front.Exists() && front.TryCancel())
        {
            _tookCancelIn = Frame.Number;
            return true;
        }
        if (isMenuKey) OpenGameMenu();
        return isMenuKey;
    }

    static void OpenGameMenu()
    {
        if (GameManager.Instance is { IntroScene: false, InitializeEnvironment: true }) GameManager.UIManager?.OpenGameMenu();
    }
}
