using System.Numerics;
using System.Security.Cryptography;

namespace Keel;

/// <summary>Where a <see cref="Dice"/> stands in its sequence.</summary>
public readonly record struct DiceState(uint A, uint B, uint C, uint D);

/// <summary>
/// Chance. Worlds grow from seeds and saves remember where the dice stood, so the sequence (xoshiro128**) and what each
/// draw takes from it are frozen for good. Only exact arithmetic is used: every machine rolls the same.
/// </summary>
public sealed class Dice
{
    static readonly PerProcess<Dice> SharedDice = new(() => new Dice(0));

    int _seed;
    DiceState _state;

    public Dice(int seed) => Seed = seed;

    /// <summary>The dice of the running game, for the main thread. The same after every start until it is shaken.</summary>
    public static Dice Shared => SharedDice.Value;

    /// <summary>The seed of the current sequence; setting it starts the sequence over.</summary>
    public int Seed
    {
        get => _seed;
        set
        {
            _seed = value;
            var mix = (ulong)(uint)value;
            var (low, high) = (Scatter(ref mix), Scatter(ref mix));
            _state = new((uint)low, (uint)(low >> 32), (uint)high, (uint)(high >> 32));
        }
    }

    public DiceState State
    {
        get => _state;
        set
        {
            // All zeros would roll zeros for ever; it is also what a save without dice brings.
            if (value == default) Seed = 0;
            else _state = value;
        }
    }

    /// <summary>Starts from a seed that no one can foresee.</summary>
    public void Shake() => Seed = RandomNumberGenerator.GetInt32(int.MaxValue);

    public uint Next()
    {
        var (a, b, c, d) = _state;
        var result = BitOperations.RotateLeft(b * 5, 7) * 9;
        var shifted = b << 9;
        c ^= a;
        d ^= b;
        b ^= c;
        a ^= d;
        c ^= shifted;
        d = BitOperations.RotateLeft(d, 11);
        _state = new(a, b, c, d);
        return result;
    }

    /// <summary>From 0 to 1, both included.</summary>
    public float Fraction() => (float)NextFraction();

    /// <summary>From min to max, both included.</summary>
    public float Range(float min, float max) => (float)(min + ((double)max - min) * NextFraction());

    /// <summary>From min up to max without max itself; min when both are equal.</summary>
    public int Range(int min, int max) => (int)(min + ((((long)max - min) * Next()) >> 32));

    /// <summary>Between min and max, mostly near the middle: a bell curve, of which the outermost 1 % is cut off.</summary>
    public float Bell(float min, float max)
    {
        while (true)
        {
            var (x, y) = (2 * NextFraction() - 1, 2 * NextFraction() - 1);
            var square = x * x + y * y;
            if (square is 0 or >= 1) continue;
            var deviations = x * Math.Sqrt(-2 * Math.Log(square) / square);
            if (Math.Abs(deviations) <= 2.5758)
                return (float)((min + (double)max) / 2 + ((double)max - min) / 2 * (deviations / 2.5758));
        }
    }

    /// <summary>A point within the circle of radius 1.</summary>
    public Vector2 InDisc()
    {
        while (true)
        {
            var point = new Vector2(Range(-1f, 1f), Range(-1f, 1f));
            if (point.LengthSquared() <= 1) return point;
        }
    }

    /// <summary>A point within the sphere of radius 1.</summary>
    public Vector3 InSphere()
    {
        while (true)
        {
            var point = new Vector3(Range(-1f, 1f), Range(-1f, 1f), Range(-1f, 1f));
            if (point.LengthSquared() <= 1) return point;
        }
    }

    /// <summary>A direction in space.</summary>
    public Vector3 OnSphere()
    {
        while (true)
        {
            // Very short vectors are too coarse to point evenly.
            var point = InSphere();
            if (point.LengthSquared() > 1e-4f) return point.Direction();
        }
    }

    double NextFraction() => (Next() >> 8) / 16777215.0;

    static ulong Scatter(ref ulong seed)
    {
        var mixed = seed += 0x9E3779B97F4A7C15;
        mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
        return mixed ^ mixed >> 31;
    }
}
