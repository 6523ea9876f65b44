namespace Keel;

/// <summary>What is visible within it: a rectangle of the list's own space, perhaps with round corners.</summary>
public readonly record struct DrawClip(Rect Area, float Radius);

/// <summary>
/// All that a canvas shows, from back to front. It is rebuilt only when something changed; whoever draws it keeps what he made
/// of it until <see cref="Version"/> changes.
/// </summary>
public sealed class DrawList
{
    /// <summary>Stands for "not clipped".</summary>
    public static readonly DrawClip Everywhere = new(new(-1e9f, -1e9f, 2e9f, 2e9f), 0);

    readonly List<DrawClip> _clips = [Everywhere];
    DrawQuad[] _quads = new DrawQuad[8];

    public int Count { get; private set; }

    public ReadOnlySpan<DrawQuad> Quads => _quads.AsSpan(0, Count);

    public IReadOnlyList<DrawClip> Clips => _clips;

    public int Version { get; private set; }

    internal void Begin()
    {
        // Textures that are no longer shown must not be kept alive by old entries.
        Array.Clear(_quads, 0, Count);
        Count = 0;
        _clips.RemoveRange(1, _clips.Count - 1);
        Version++;
    }

    /// <summary>Room for one more; the caller fills it.</summary>
    public ref DrawQuad Add()
    {
        if (Count == _quads.Length) Array.Resize(ref _quads, Count * 2);
        return ref _quads[Count++];
    }

    public ushort AddClip(DrawClip clip)
    {
        _clips.Add(clip);
        return (ushort)(_clips.Count - 1);
    }
}
