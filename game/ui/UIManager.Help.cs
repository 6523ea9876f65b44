namespace WrackleGame;

// The guide and the lessons take the place of the panel whose button opened them. Who has read them goes on where he was.
public sealed partial class UIManager
{
    Action? _wayBack;

    bool IsReading => IsShown(PanelID.SurvivalGuide) || IsShown(PanelID.TutorialPanel);

    /// <summary>For the buttons and links that ask about one thing.</summary>
    public void DisplayHelp(PanelID help, IPanelContext? page = null)
    {
        // From one page to the next, it is still the same place that waits.
        if (!IsReading) _wayBack = FindWayBack();
        DisplayPanel(help, page);
    }

    Action? FindWayBack()
    {
        if (Selector.Selection.OrNull() is { } selected)
            return () =>
            {
                if (selected.Exists()) Selector.Select(selected, playSelectionSound: false);
            };
        return OpenPanels.FindLast(IsInUse).OrNull()?.ID is { } window
            ? () =>
            {
                // Not the panel of something that is no longer selected.
                if (CanDisplayPanel(window)) DisplayPanel(window);
            }
            : null;
    }

    void GoBack()
    {
        if (_wayBack is not { } goBack || IsReading) return;
        _wayBack = null;
        var hasTurnedElsewhere = _state != UIState.Normal || OpenPanels.Exists(IsInUse) || Selector.Selection.Exists();
        if (!hasTurnedElsewhere) goBack();
    }

    // Not a talk or a notice, which come by themselves.
    static bool IsInUse(PanelContainer open) =>
        open.CloseOnCancel && open.Front > Front.World;

    // Also while a talk hides it.
    bool IsShown(PanelID id) => TryGetPanel(id, out var panel) && panel.IsOpen();
}
