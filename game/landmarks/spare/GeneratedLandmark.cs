/*
 * Places a landmark's random parts before the common landmark set-up runs. The seed is kept on the
 * behaviour, and one dice made from it serves all entries in turn. The layout therefore depends on
 * the order of the entries and on the order and number of draws, so changing either gives existing
 * seeds other parts.
 */
namespace WrackleGame;

/// <summary>A landmark that scatters some of its parts by chance: the same seed gives the same parts.</summary>
public sealed class GeneratedLandmark : Landmark
{
    public sealed class InteractableGenerationData
    {
        /// <summary>More than the minimum count: one always stays empty.</summary>
        [Authored] public Transform[] SpawnPoints = [];
        [Authored] public LandmarkInteractable[] Interactables = [];
        [Authored] public int MinimumSpawnCount;
    }

    [Authored] InteractableGenerationData[] _interactableGenerationData = [];

    public int Seed { get; private set; }

    public override void Initialize(LandmarkBehaviour behaviour)
    {
        // Draws a seed only if the behaviour has none yet, and writes it back so that a later
        // initialisation repeats the layout.
        Seed = behaviour.Seed ??= Dice.Shared.Range((int)short.MinValue, short.MaxValue);
        var dice = new Dice(Seed);
        foreach (var entry in _interactableGenerationData) Scatter(entry, dice);
        base.Initialize(behaviour);
    }

    static void Scatter(InteractableGenerationData entry, Dice dice)
    {
        List<Transform> free = [.. entry.SpawnPoints];
        // The upper bound is exclusive: four points and a minimum of 2 give 2 or 3 parts.
        for (var count = dice.Range(Math.Max(1, entry.MinimumSpawnCount), free.Count); count > 0; count--)
        {
            var point = free[dice.Range(0, free.Count)];
            // A used point leaves the list, so no two parts of an entry draw the same one.
            free.Remove(point);
            var part = entry.Interactables[dice.Range(0, entry.Interactables.Length)].Instantiate(point);
            part.Transform.SetLocalPose(Vector3.Zero, Angles.FromEuler(0, dice.Range(0, 360), 0));
        }
    }
}
