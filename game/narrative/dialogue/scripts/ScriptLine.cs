namespace WrackleGame;

/// <summary>How much of the screen and of the game a talk takes.</summary>
public enum Staging
{
    /// <summary>The town stays where it is.</summary>
    Story,
    /// <summary>It asks the player to do something, and nothing stops him from doing it at once.</summary>
    Lesson,
    /// <summary>The game stands still and takes no input, and the whole HUD gives way.</summary>
    Scene,
}

/// <summary>The lines that are played one after the other from one way into a talk.</summary>
public sealed class ScriptPassage
{
    [Authored] public List<ScriptLine> Lines = [];
    [Authored] public bool IsDefault;

    /// <summary>In a quest's talk: it starts by itself when these are done.</summary>
    [Authored] public List<IQuestObjective> When = [];
}

/// <summary>A line of a script: content/story/README.md tells how it is written.</summary>
public sealed class ScriptLine
{
    /// <summary>The words under their speaker's name, which is empty for the talk's usual speaker.</summary>
    [Authored(TakesTheRest = true)] public Dictionary<string, string> Said = [];
    [Authored] public string? Gamepad, Touch;
    [Authored] public Activity Mood = Activity.SpeakingWhileHappy;

    [Authored] public Dictionary<string, List<ScriptLine>>? Choose;
    [Authored] public DialogueNodePanelProperties? Panel;
    [Authored] public DialogueNodeDialogPopUpProperties? PopUp;
    [Authored] public bool Hide;

    [Authored] public List<IDialogueCondition> If = [], Unless = [];
    [Authored] public List<IDialogueEvent> Do = [], Then = [];
    [Authored] public DialogueResponseType Answer, ThenAnswer;
    [Authored] public DialogueProgressConditions? Wait;
    [Authored] public bool End;
    [Authored] public string Id = "";

    /// <summary>Layers that stay in sight but take no clicks.</summary>
    [Authored] public UIElementsLayerID Lock;

    public bool IsConditional => If.Count + Unless.Count > 0;
}
