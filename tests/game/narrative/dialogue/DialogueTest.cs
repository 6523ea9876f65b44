using WrackleGame;

namespace Wrackle.Tests;

/// <summary>A test with a few short talks of its own.</summary>
public abstract class DialogueTest
{
    /// <summary>
    /// Tests in the derived classes compare these words exactly, so a changed line must be changed
    /// there too. In "offer", the first choice returns to the trunk and goes on to "Milk's off.",
    /// while the second ends the talk. In "eventful", the event under "do" is barred from repeats
    /// and the one under "then" is not.
    /// </summary>
    protected const string Scripts = """
        kind: DialogueTreeProperties
        chat: { script: { main: [One., "Two, says {NAME}."], other: [Other.] } }
        lesson: { staging: Lesson, script: { main: [One., Two.] } }
        scene: { staging: Scene, script: { main: [Hush.] } }
        offer:
          script:
            main:
              - Tea?
              - choose:
                  Please.: [{ Mate: Good., answer: Yes }]
                  No thanks.: [{ answer: No, end: true }]
              - Milk's off.
        optional:
          staging: Lesson
          script:
            main:
              - { Mate: Picked., if: [{ kind: DialogueConditionSelectedBuildable }] }
              - { Mate: Unpicked., unless: [{ kind: DialogueConditionSelectedBuildable }] }
              - { Mate: A store., if: [{ kind: DialogueConditionBuildableBuilt, buildable: crate_stack }] }
              - { Mate: Nobody yet., if: [{ kind: DialogueConditionSavedDriftersCount, count: 0 }] }
              - { Mate: Rich., if: [{ kind: DialogueConditionWrackleSalvaged, itemProperties: driftwood }] }
              - { Mate: Pad., if: [{ kind: DialogueConditionInputsType, inputsTypes: Joystick }] }
        windows:
          script:
            main:
              - panel: ResourceManagementPanel
              - Closed.
              - popUp: external_link
              - Answered.
        eventful:
          script:
            main:
              - Mate: Now.
                do: [{ kind: DialogueEventGameEvent, gameEventType: DialogueStarted, shouldTriggerOnDialogueRepeat: false }]
                then: [{ kind: DialogueEventGameEvent, gameEventType: DialogueResponse }]
        """;

    protected sealed class Asker(string talk, string? passage = null) : IDialogueInteractable
    {
        public List<DialogueResponseType> Heard { get; } = [];
        public bool Queue { get; init; } = true;
        public float Delay { get; init; }
        public DialogueTreeProperties? DialogueProperties => talk == "" ? null : Assets.Get<DialogueTreeProperties>(talk);

        /// <summary>
        /// Returns the asker itself, so a test can create it, ask and keep it for later checks in
        /// one expression.
        /// </summary>
        public Asker Ask()
        {
            DialogueGameEvent.DispatchDialogueStartRequest(this);
            return this;
        }

        public void OnDialogueResponse(DialogueResponseType response, Dialogue? dialogue) => Heard.Add(response);

        /// <summary>
        /// Leaves the search for the passage to the game's branch reference. A passage the script
        /// lacks, such as "Rescue" in "chat", finds no entry and the talk ends at once.
        /// </summary>
        public bool TryGetEntryPoint(out DialogueNodeProperties? entryPoint) =>
            new DialogueBranchReference(DialogueProperties, passage).TryGetReference(out entryPoint);

        /// <summary>
        /// Assigns null to the out parameter and yields false in the same expression: the asker
        /// names no speaker.
        /// </summary>
        public bool TryGetMainSpeaker(out AgentDescriptor? speaker) => (speaker = null) is not null;
    }

    protected static Town Start() => Town.Start(drifters: 2, content: Scripts);
}
