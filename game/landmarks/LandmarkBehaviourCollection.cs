namespace WrackleGame;

/// <summary>Landmarks that are handed out in random order, each once before any comes again.</summary>
public sealed class LandmarkBehaviourCollection : Asset, ILandmarkBehaviourProvider
{
    [Authored] LandmarkBehaviour[] _landmarkBehaviours = [];

    readonly List<LandmarkBehaviour> _behavioursToDistribute = [];

    public float Radius { get; private set; }

    public LandmarkBehaviour ReturnNext() => _behavioursToDistribute.DrawFromBag(_landmarkBehaviours);

    public LandmarkBehaviour? ReturnLandmarkBehaviour(Vector3 worldPosition) => ReturnNext();

    public LandmarkBehaviour? ReturnLandmarkBehaviour(WorldRegionType regionType) => ReturnNext();

    public bool ReturnIsInteractable() => _landmarkBehaviours.Length > 0;
}
