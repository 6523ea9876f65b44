namespace WrackleGame;

// Whom a press is meant for: what lay in front when it began. What comes to the front by it, or meanwhile, doesn't hear its end.
public sealed partial class WrackleInputManager
{
    /// <summary>The tool in hand, or none; this manager while a question, a window or a menu lies before it.</summary>
    object? _front;
    int _frontSince;

    /// <summary>
    /// The press that goes on or ends now is for the tool in hand or, without one, for what lies under the pointer. Whether a
    /// mouse or a finger is over a button is another question.
    /// </summary>
    public static bool IsMeantForWorld(int actionId) => Instance is { } facade
        && ReferenceEquals(facade._front, GameManager.CursorManager?.Properties)
        && Math.Max(CtlmapPlayer.PressedIn(actionId), WrackleTouchInput.PressedIn(actionId)) >= facade._frontSince;

    // Before anybody hears what the player does in this frame.
    void FollowFront(InputController used)
    {
        var isCovered = !PopUpDialog.CanPopup || UIManager.IsPaused
            || UIManager.HasFlagsSet(PanelContainerFlags.BlockCursorContext);
        object? front = isCovered ? this : GameManager.CursorManager?.Properties;
        if (!ReferenceEquals(front, _front)) (_front, _frontSince) = (front, Frame.Number);
    }
}
