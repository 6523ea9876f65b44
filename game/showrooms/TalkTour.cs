/*
 * Starts a debug run and requests a dialogue for each authored passage. The Tour routine waits for
 * the session and for loading, closes the naming panel, wraps each passage in a Turn, and destroys
 * its own object at the end.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>Starts a game that is never saved, and plays talks in it: each person's is spoken by that person.</summary>
public sealed class TalkTour : Component
{
    /// <summary>
    /// Stands in for the person or thing that is normally talked to; responses have no effect.
    /// </summary>
    sealed record Turn(DialogueBranchReference Passage, AgentDescriptor? Speaker) : IDialogueInteractable
    {
        public DialogueTreeProperties? DialogueProperties => Passage.Dialogue;

        public void OnDialogueResponse(DialogueResponseType response, Dialogue? dialogue) { }

        public bool TryGetEntryPoint(out DialogueNodeProperties? entryPoint) => Passage.TryGetReference(out entryPoint);

        public bool TryGetMainSpeaker(out AgentDescriptor? speaker) => (speaker = Speaker) is not null;
    }

    [Authored] DialogueBranchReference[] _passages = [];

    protected override void OnStarted()
    {
        // The routine has to outlive the change to the game scene.
        SceneObject.KeepAcrossScenes();
        StartRoutine(Tour());
    }

    IEnumerator Tour()
    {
        while (!Session.IsReady) yield return null;
        Session.Profile!.StartDebugRun(loadGameScene: true);
        while (LoadingScreen.IsLoading) yield return null;
        yield return Wait.RealSeconds(0.5f);
        GameManager.UIManager!.ClosePanel(PanelID.TownNamingPanel);
        foreach (var passage in _passages)
        {
            // The speaker is the first profile that owns the passage's dialogue; without one,
            // TryGetMainSpeaker returns false.
            var speaker = Assets.All<AgentProfile>().FirstOrDefault(person => person.DialogueProperties == passage.Dialogue);
            // Requests go out one after another without waiting for a talk to end.
            DialogueGameEvent.DispatchDialogueStartRequest(new Turn(passage, speaker?.GetDescriptor()),
                isRadioMessage: passage.Branch == DialogueBranchType.DistressSignal);
        }
        SceneObject.Destroy();
    }
}
