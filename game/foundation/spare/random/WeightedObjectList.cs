namespace WrackleGame;

/// <summary>Assets to draw from, with chances that change while something progresses from 0 to 1.</summary>
public sealed class WeightedObjectList
{
    [Authored] Mode _mode;
    [Authored] Entry[] _entries = [];

    public WeightedObjectList() { }

    public WeightedObjectList(Mode mode, params Entry[] entries) => (_mode, _entries) = (mode, entries);

    public enum Mode { Value = 0, Range = 1, Curve = 2 }

    public Asset ReturnRandom(float progress) => WeightedDraw.Pick(_entries, entry => entry.WeightAt(_mode, progress)).Object;

    /// <summary>Draws, and answers whether it is one of the kind.</summary>
    public bool TryReturnRandom<T>(out T? obj, float progress) where T : Asset => (obj = ReturnRandom(progress) as T) is not null;

    /// <summary>Appends all assets of the kind that the list doesn't hold yet.</summary>
    public void ReturnObjectList<T>(List<T> objectList) where T : Asset
    {
        foreach (var entry in _entries)
            if (entry.Object is T found && !objectList.Contains(found)) objectList.Add(found);
    }

    public sealed class Entry
    {
        [Authored] public Asset Object = null!;

        /// <summary>The weight, or where its ramp starts.</summary>
        [Authored] public float Weight;

        /// <summary>Where the ramp ends, at progress 1.</summary>
        [Authored] public float WeightTo;

        /// <summary>The progress at which the ramp starts; before, the entry takes no part.</summary>
        [Authored] public float ActiveThreshold;

        [Authored] public Curve? WeightCurve;

        internal float WeightAt(Mode mode, float progress) => mode switch
        {
            Mode.Range when progress < ActiveThreshold => 0,
            Mode.Range => Numbers.Lerp(Weight, WeightTo, Numbers.InverseLerp(ActiveThreshold, 1, progress)),
            Mode.Curve =>
                WeightCurve?.Evaluate(progress) ?? throw new InvalidOperationException($"'{Object}' has no weight curve"),
            _ => Weight,
        };
    }
}
