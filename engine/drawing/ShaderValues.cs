using System.Numerics;

namespace Keel;

/// <summary>
/// A number, vector or colour for a shader. Colours are kept as painters name them and reach the shader as light.
/// </summary>
public readonly record struct ShaderValue(Vector4 Amount, bool IsColor = false);

/// <summary>Values by the names that shaders give them: of a material, of one object, or of the whole frame.</summary>
public sealed class ShaderValues
{
    readonly Dictionary<string, ShaderValue> _values = new(StringComparer.Ordinal);
    readonly Dictionary<string, Texture> _textures = new(StringComparer.Ordinal);

    /// <summary>Grows with every change.</summary>
    public int Version { get; private set; }

    public bool IsEmpty => _values.Count == 0 && _textures.Count == 0;

    public bool Has(string name) => _values.ContainsKey(name) || _textures.ContainsKey(name);

    public void Set(string name, float value) => Set(name, new ShaderValue(new(value, 0, 0, 0)));

    public void Set(string name, Vector4 value) => Set(name, new ShaderValue(value));

    public void Set(string name, Color value) => Set(name, new ShaderValue(value.ToVector(), IsColor: true));

    public void Set(string name, Texture texture)
    {
        _textures[name] = texture;
        Version++;
    }

    public float GetFloat(string name) => GetVector(name).X;

    public Vector4 GetVector(string name) => _values.GetValueOrDefault(name).Amount;

    public Color GetColor(string name) => Color.FromVector(GetVector(name));

    public Texture? GetTexture(string name) => _textures.GetValueOrDefault(name);

    public bool TryGet(string name, out ShaderValue value) => _values.TryGetValue(name, out value);

    public void Clear()
    {
        _values.Clear();
        _textures.Clear();
        Version++;
    }

    public void CopyFrom(ShaderValues other)
    {
        foreach (var (name, value) in other._values) Set(name, value);
        foreach (var (name, texture) in other._textures) Set(name, texture);
    }

    /// <summary>Moves every value that both have to its place between them; textures stay as they are.</summary>
    public void Blend(ShaderValues from, ShaderValues to, float t)
    {
        foreach (var (name, start) in from._values)
            if (to._values.TryGetValue(name, out var end))
                Set(name, new ShaderValue(Vector4.Lerp(start.Amount, end.Amount, t.Clamp01()), start.IsColor));
    }

    void Set(string name, ShaderValue value)
    {
        if (_values.TryGetValue(name, out var old) && old.Equals(value)) return;
        _values[name] = value;
        Version++;
    }
}

/// <summary>Values that every shader can read.</summary>
public static class ShaderGlobals
{
    static readonly PerProcess<ShaderValues> Current = new(() => new());

    public static ShaderValues Values => Current.Value;
}
