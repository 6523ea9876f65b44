using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Clicks through every talk, says yes to everything, and closes the windows that the story opens.</summary>
sealed class Listener : Adviser
{
    static readonly PanelID[] ShownByTheStory = [PanelID.QuestLogPanel, PanelID.TutorialPanel];

    public static bool IsStoryOver => UI.IsPanelOpen(PanelID.GameEnd);

    /// <summary>Somebody says something that takes no more than a click.</summary>
    public static bool IsSpokenTo => DialoguePanel.Instance is { CurrentDialogue: not null } && !Talks.WaitForDeed;

    public static void Answer()
    {
        if (UI.IsPanelOpen(PanelID.TownNamingPanel)) Scenes.FindFirst<TownNamingPanel>()!.StartGame();
        foreach (var window in ShownByTheStory)
            if (UI.IsPanelOpen(window)) UI.ClosePanel(window);
        if (IsSpokenTo) Talks.Click();
    }
}
