/*
 * Names the moments for a trigger: DialogueTriggers listens for selections, entered regions and
 * salvage itself; the others need a call to TriggerDialogue.
 */
namespace WrackleGame;

public enum DialogueTriggerType
{
    None = 0,
    OnObjectiveActivated = 1,
    OnObjectiveShown = 2,
    OnObjectiveCompleted = 3,
    OnObjectiveTimedOut = 4,
    OnAgentSelected = 5,
    OnLandmarkSelected = 6,
    OnBuildableSelected = 7,
    OnAgentFromPlayerCommunitySelected = 8,
    OnOutsiderAgentSelected = 9,
    OnLandmarkRegionEntered = 10,
    OnObjectivesGroupCompleted = 11,
    OnWrackleItemSalvaged = 12,
    OnSpawnerOutOfRange = 13,
}
