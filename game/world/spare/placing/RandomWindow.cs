namespace WrackleGame;

/// <summary>Chance with a memory: each miss makes the next spawn likelier, each spawn less likely.</summary>
public sealed class RandomWindow
{
    [Authored] float _initialValue;
    [Authored] float _spawnScore = 0.33f, _noSpawnScore = 0.2f;

    public float Value { get; private set; }

    public void Initialize() => Value = _initialValue;

    public bool DoSpawn()
    {
        var spawns = Value > 0 && Value >= Dice.Shared.Fraction();
        Value = spawns ? Value - _spawnScore : (Value + _noSpawnScore).Clamp01();
        return spawns;
    }

    /// <summary>The spawn that it allowed didn't happen: that counts as a miss.</summary>
    public void SpawnFailed() => Value += _spawnScore + _noSpawnScore;
}
