namespace WrackleGame;

/// <summary>One speed faster or slower, by pressing the neighbour of the current speed's button.</summary>
public sealed class GameSpeedInteractions : SceneBehaviour
{
    public struct Entry
    {
        [Authored] public GameSpeed GameSpeed;
        [Authored] public UIInteractable Interactable;
    }

    /// <summary>The slowest first.</summary>
    [Authored] Entry[] _gameSpeedInteractables = [];

    public bool TryGetCurrentIndex(out int index) =>
        (index = Array.FindIndex(_gameSpeedInteractables, entry => entry.GameSpeed == GameSpeedManager.GameSpeed)) >= 0;

    public void Increase() => Step(1);

    public void Decrease() => Step(-1);

    /// <summary>On a gamepad these two actions sit on the D-pad, which opens menus in the town and moves through lists.</summary>
    static bool IsDPadTaken => WrackleInputManager.IsJoystick
        && (UIManager.State != UIState.Map || UIManager.HasFlagsSet(PanelContainerFlags.BlockDPadInput));

    protected override void OnFrame()
    {
        if (IsDPadTaken || UIManager.IsPaused) return;
        if (WrackleInputManager.GetButtonDown(CtlmapConsts.Action.Increase_Value)) Increase();
        if (WrackleInputManager.GetButtonDown(CtlmapConsts.Action.Decrease_Value)) Decrease();
    }

    // Nothing happens beyond the ends: pressing the stop's own button again would start time.
    void Step(int direction)
    {
        if (!TryGetCurrentIndex(out var index)) return;
        index += direction;
        if (_gameSpeedInteractables.IsValidIndex(index)) _gameSpeedInteractables[index].Interactable.Interact();
    }
}
