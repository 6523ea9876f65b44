namespace WrackleGame;

/// <summary>How a piece of debris looks afloat and in flight, and how drifters take from it.</summary>
public class WrackleProperties : PersistentProperties
{
    [Authored(Default = "wrackle")] public Wrackle WracklePrefab = null!;

    /// <summary>The piece's target keeps the radius of its template instead of <see cref="TargetRadius"/>.</summary>
    [Authored] public bool Static;
    [Authored] public float TargetRadius = 1;

    /// <summary>For a <see cref="PhysicsWrackle"/>.</summary>
    [Authored] public PhysicsProperties? PhysicsProperties;
    [Authored] public List<VisualPrefab> VisualPrefabs = [];
    [Authored] public SoundEvent? HaulingAudio;
    [Authored] public Activity SalvageActivity = Activity.ItemTaking;
    [Authored] public int AnimationCycles = 1;

    public override Types Type => Types.WrackleProperties;

    [OnlyAlive]
    public VisualPrefab? ReturnRandomVisualPrefab(out int index)
    {
        index = VisualPrefabs.Count == 0 ? -1 : Dice.Shared.Range(0, VisualPrefabs.Count);
        if (index < 0) Debugger.Warning($"'{Name}' has no visual to pick from.", this);
        return VisualPrefabs.GetValueOrNull(index).OrNull();
    }

    /// <summary>Any of them for an index that the list doesn't have.</summary>
    [OnlyAlive]
    public VisualPrefab? ReturnVisualPrefab(int index) =>
        VisualPrefabs.IsValidIndex(index) ? VisualPrefabs[index] : ReturnRandomVisualPrefab(out _);

    public Quaternion ReturnVisualPrefabRotation(int index) =>
        VisualPrefabs.IsValidIndex(index) ? VisualPrefabs[index].ReturnRandomRotation() : Quaternion.Identity;
}
