namespace WrackleGame;

// Whom a press is meant for: what lay in front when it began. What comes to the front by it, or meanwhile, doesn't hear its end.
public sealed partial class WrackleInputManager
{
    (int Frame, Front Front) _found = (-1, Front.World);

    /// <summary>The tool in hand, or none; this manager while something lies before it.</summary>
    object? _meant;
    int _meantSince;

    /// <summary>
    /// What lies in front now: whoever asks whether something is in the way compares with it. It is found once a frame, before
    /// anybody hears what the player does in it.
    /// </summary>
    public static Front Front
    {
        get
        {
            if (Instance is not { } facade) return FindFront();
            if (facade._found.Frame != Frame.Number) facade._found = (Frame.Number, FindFront());
            return facade._found.Front;
        }
    }

    /// <summary>
    /// The player builds, types, reads in a window, looks for a card, chooses in a menu or plans a course. Nobody speaks up by
    /// himself then, and no chart opens by itself.
    /// </summary>
    public static bool IsPlayerBusy => IsTownTaken
        || EventSystem.Current?.EditedField.Exists() == true || Devices.IsPointerHeld
        || DPad.Instance is { IsMenuOpen: true } || RadialMenu.IsEnabled || BuildableCreation.IsInUse
        || WorldMapManager.WorldMap is { IsCoursePlanned: true };

    /// <summary>A tool, a window or a film has the town. A talk may lead to the chart itself.</summary>
    static bool IsTownTaken =>
        Front >= Front.Tool && (Front != Front.Talk || DialoguePanel.Instance is { CurrentDialogue: null });

    /// <summary>
    /// Buttons lie in front: a gamepad's stick and the arrows lead from one to the next. Elsewhere they move the view.
    /// </summary>
    public static bool IsAtButtons => Front is Front.Panel or Front.Window or Front.Menu or Front.Question;

    /// <summary>
    /// The press that goes on or ends now is for the tool in hand or, without one, for what lies under the pointer. Whether a
    /// mouse or a finger is over a button is another question.
    /// </summary>
    public static bool IsMeantForWorld(int actionId) => Instance is { } facade
        && ReferenceEquals(facade._meant, GameManager.CursorManager?.Properties)
        && Math.Max(CtlmapPlayer.PressedIn(actionId), WrackleTouchInput.PressedIn(actionId)) >= facade._meantSince;

    static Front FindFront()
    {
        if (!PopUpDialog.CanPopup) return Front.Question;
        if (GameManager.UIManager is not { } ui) return Front.Menu;
        var front = ui.AreGameInputsBlocked ? Front.Talk : GameManager.CursorManager?.Front ?? Front.World;
        foreach (var open in ui.OpenPanels)
            if (open.State != PanelContainerState.Closing && open.Front > front) front = open.Front;
        return front;
    }

    // Before anybody hears what the player does in this frame.
    void FollowFront(InputController used)
    {
        var isCovered = Front >= Front.Window || UIManager.HasFlagsSet(PanelContainerFlags.BlockCursorContext);
        object? meant = isCovered ? this : GameManager.CursorManager?.Properties;
        if (!ReferenceEquals(meant, _meant)) (_meant, _meantSince) = (meant, Frame.Number);
    }
}
