namespace WrackleGame;

/// <summary>Finds a place in the world for what the story wants to put there.</summary>
public interface ILandmarkPickerSettings
{
    bool SpawnDrifter(AgentDescriptor descriptor, QuestProperties? questToAssign, LandmarkBehaviour? landmark);
}
