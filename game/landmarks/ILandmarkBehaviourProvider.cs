namespace WrackleGame;

/// <summary>Hands out landmark definitions: a single one, or one of a collection.</summary>
public interface ILandmarkBehaviourProvider
{
    float Radius { get; }
    bool SpawnsEnabled => true;

    LandmarkBehaviour? ReturnLandmarkBehaviour(Vector3 worldPosition);
    LandmarkBehaviour? ReturnLandmarkBehaviour(WorldRegionType regionType);
    bool ReturnIsInteractable();
}
