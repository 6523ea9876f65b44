namespace WrackleGame;

/// <summary>When the radio works, who can be heard on it, and what its shack reports.</summary>
public sealed partial class GameplaySettings
{
    /// <summary>The radio is silent until it is completed.</summary>
    [Authored] public QuestProperties? RadioQuest;
    [Authored] public float RadioQuestCompletedDelay = 5;
    [Authored] public BuildableProperties[] RadioStations = [];
    /// <summary>Announces the calls.</summary>
    [Authored] public AgentProfile? RadioTechnician;
    [Authored] public RadioMessageProperties[] RadioMessages = [];
    [Authored] public int RadioMessageDayInterval = 3;
    /// <summary>So far east of a caller the town has missed him.</summary>
    [Authored] public int RadioMessageFailDistance = 3000;
    [Authored] public DialogueBranchReference RadioMessageReceivingDialogue;
    [Authored] public PlaceableAlertProperties? RadioReceivingAlert, RadioMoveEastAlert, RadioEndTileAlert, RadioBlockedAlert;
    /// <summary>In a sea without a story, and so without callers.</summary>
    [Authored] public PlaceableAlertProperties? RadioNobodyAlert;
}
