/*
 * Holds what animals of a kind share, and names one by drawing a generator and then a name from
 * it.
 */
namespace WrackleGame;

/// <summary>What all animals of one kind share.</summary>
public class AnimalProperties : ActorProperties
{
    [Authored] NameGenerator[] _nameGenerators = [];
    [Authored] Sprite[] _portraits = [];
    [Authored] WorldMapScoutingId _scoutingId;

    public IReadOnlyList<Sprite> Portraits => _portraits;
    public WorldMapScoutingId ScoutingId => _scoutingId;

    /// <summary>
    /// Empty if no generator is drawn.
    /// </summary>
    public string GenerateName() => WrackleGame.Random(_nameGenerators)?.ReturnName() ?? "";
}
