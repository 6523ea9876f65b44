/*
 * Keeps the set of buttons in force in `_properties` and the open menu, if there is one, in
 * `_menu`. On late frames it either follows that menu until its object is inactive or, with none,
 * looks for a press that opens one. OverrideDPadProperties changes the set, and the block flag
 * that stops the reading of buttons also plays the signs' tween backwards.
 */
using static WrackleGame.CtlmapConsts.Action;

namespace WrackleGame;

/// <summary>Opens a quick menu for each direction of a gamepad's D-pad, one at a time, and shows on the screen which.</summary>
public sealed class DPad : SceneBehaviour
{
    static readonly PerScene<DPad?> Current = new(() => null);

    [Authored] DPadProperties _defaultProperties = null!;
    [Authored] Image _iconUp = null!, _iconRight = null!, _iconDown = null!, _iconLeft = null!;
    [Authored] DPadMenuBase[] _menus = [];
    /// <summary>Shows the signs forwards, and hides them backwards.</summary>
    [Authored] Tween _tween = null!;

    DPadProperties? _properties;
    DPadMenuBase? _menu;

    [OnlyAlive] public static DPad? Instance => Current.Value.OrNull();

    public bool IsMenuOpen => _menu is { IsActiveAndEnabled: true };

    static bool IsBlocked => UIManager.HasFlagsSet(PanelContainerFlags.BlockDPadInput);

    protected override void OnCreated()
    {
        base.OnCreated();
        Current.Value = this;
        GameEventDispatcher.AddListener(GameEventType.UIFlagsUpdated, ShowOrHide);
    }

    protected override void OnStarted()
    {
        // A set given before the start is kept; null brings in the default.
        OverrideDPadProperties(_properties);
        ShowOrHide(null);
    }

    protected override void OnLateFrame()
    {
        if (IsBlocked || _properties is not { } set) return;
        if (_menu.Exists()) FollowMenu(_menu);
        else if (WrackleInputManager.IsJoystick && WrackleInputManager.Front < Front.Talk) OpenPressed(set);
    }

    /// <summary>
    /// The buttons are assets, so they must let go of this scene's images and of the events they
    /// listen to.
    /// </summary>
    protected override void OnDestroyed() => DisableButtons();

    /// <summary>Gives the D-pad another set of menus; none is the usual one.</summary>
    public void OverrideDPadProperties(DPadProperties? properties)
    {
        // Comes before the assignment, since it reads `_properties`: the other way round, the old
        // buttons would keep their images and listeners.
        DisableButtons();
        _properties = properties ?? _defaultProperties;
        foreach (var (button, icon) in Directions(_properties))
        {
            icon.SceneObject.SetActive(button is not null);
            button?.Enable(icon);
        }
    }

    public void RemoveOverrideDPadProperties(DPadProperties properties)
    {
        // A screen that closes late can't take away the set another has put in force since.
        if (_properties == properties) OverrideDPadProperties(null);
    }

    (DPadButtonProperties? Button, Image Icon)[] Directions(DPadProperties set) =>
        [(set.Up, _iconUp), (set.Right, _iconRight), (set.Down, _iconDown), (set.Left, _iconLeft)];

    void DisableButtons()
    {
        if (_properties is null) return;
        foreach (var (button, _) in Directions(_properties)) button?.Disable();
    }

    void ShowOrHide(GameEvent? gameEvent) => _tween.Play(invert: IsBlocked);

    void OpenPressed(DPadProperties set)
    {
        // The first to open ends the search: with up and right pressed in one frame, up wins.
        if (TryOpen(set.Up, DPad_Up) || TryOpen(set.Right, DPad_Right) || TryOpen(set.Down, DPad_Down)) return;
        // Tools turn and vary things with the shoulder buttons.
        if (!TryOpen(set.Left, DPad_Left) && UIManager.State == UIState.Normal) TryOpen(set.LeftShoulder, Left_Shoulder);
    }

    bool TryOpen(DPadButtonProperties? button, int actionId)
    {
        if (button is null || !WrackleInputManager.GetButtonDown(actionId) || !button.IsInteractable()) return false;
        if (Array.Find(_menus, menu => menu.Id == button.MenuId) is not { HasEntries: true } found) return false;
        _menu = found;
        // The menu keeps the action, whose release FollowMenu waits for.
        found.Enable(actionId);
        return true;
    }

    // A menu without input of its own is open for as long as its direction is held.
    void FollowMenu(DPadMenuBase menu)
    {
        if (menu.IsActiveAndEnabled && !menu.HandlesInput)
        {
            // Cancel is asked first, so letting go in the same frame chooses nothing. Without a
            // gamepad HandlesInput is false, so menus with input of their own close here too.
            if (WrackleInputManager.GetUICancel(false) || !WrackleInputManager.IsJoystick) menu.Disable();
            else if (WrackleInputManager.GetButtonUp(menu.TriggerAction)) menu.Trigger();
        }
        // Asked afresh, because the menu may have closed just above or by itself.
        if (!menu.IsActiveAndEnabled) _menu = null;
    }
}
