using System.Runtime.InteropServices;

namespace Keel;

/// <summary>A lamp. It shines in all directions as far as its range; the strength of all lamps follows the time of day.</summary>
public sealed class Light : Component
{
    static readonly PerProcess<List<Light>> Running = new(() => []);

    [Authored] Color _color = new(1, 0.77f, 0.48f);
    [Authored] float _intensity = 2.1f;
    [Authored] float _range = 7;

    public static ReadOnlySpan<Light> All => CollectionsMarshal.AsSpan(Running.Value);

    public Color Color { get => _color; set => _color = value; }
    public float Intensity { get => _intensity; set => _intensity = value; }

    /// <summary>In metres.</summary>
    public float Range { get => _range; set => _range = value; }

    protected internal override void OnEnabled() => Running.Value.Add(this);

    protected internal override void OnDisabled() => Running.Value.Remove(this);
}
