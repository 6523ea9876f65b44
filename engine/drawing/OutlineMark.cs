using System.Runtime.InteropServices;

namespace Keel;

/// <summary>
/// Draws a line around the meshes below this object, as one shape: what the player points at or has chosen. A higher order is
/// painted over a lower one.
/// </summary>
public sealed class OutlineMark : Component
{
    static readonly PerProcess<List<OutlineMark>> Running = new(() => []);

    readonly List<MeshRenderer> _members = [];
    int _order;

    public static ReadOnlySpan<OutlineMark> All => CollectionsMarshal.AsSpan(Running.Value);

    public Color Color { get; set; } = Color.White;

    public int Order
    {
        get => _order;
        set
        {
            _order = value;
            if (Running.Value.Remove(this)) Join();
        }
    }

    public ReadOnlySpan<MeshRenderer> Members => CollectionsMarshal.AsSpan(_members);

    public void Add(MeshRenderer renderer)
    {
        if (!_members.Contains(renderer)) _members.Add(renderer);
    }

    public void Remove(MeshRenderer renderer) => _members.Remove(renderer);

    /// <summary>Takes the meshes that hang below the object now.</summary>
    public void Collect()
    {
        _members.Clear();
        SceneObject.GetAllInChildren(_members);
    }

    protected internal override void OnEnabled()
    {
        if (_members.Count == 0) Collect();
        Join();
    }

    // A store's goods go back to their pool and turn up elsewhere: the line must not follow them.
    protected internal override void OnLateFrame()
    {
        for (var i = _members.Count - 1; i >= 0; i--)
            if (!_members[i].Exists() || !_members[i].Transform.IsChildOf(Transform)) _members.RemoveAt(i);
    }

    protected internal override void OnDisabled() => Running.Value.Remove(this);

    void Join()
    {
        var marks = Running.Value;
        var at = marks.FindIndex(mark => mark.Order > Order);
        marks.Insert(at < 0 ? marks.Count : at, this);
    }
}

/// <summary>Outlines as a blurred silhouette, in colours of their own. The spreads are pixels.</summary>
public sealed record OutlineGlow(Color Plain, Color Highlighted, int Iterations, int FirstSpread,
    int SpreadStep, float Intensity);
