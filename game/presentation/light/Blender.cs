namespace WrackleGame;

/// <summary>Something that follows the day-night blend, from 0 at night to 1 at noon.</summary>
public interface IBlendableVisual
{
    void Blend(float blend);
}

/// <summary>A target, and the values of the blend at which it shows.</summary>
public sealed class Blendable<T>
{
    [Authored] public RangedFloat Range;
    [Authored] public T Target = default!;
}

/// <summary>Cross-fades between targets where their ranges overlap. They are listed in ascending order.</summary>
public abstract class Blender<T> : IBlendableVisual where T : class
{
    [Authored] Blendable<T>[] _blendables = [];

    public IReadOnlyList<Blendable<T>> Blendables => _blendables;

    public static float ReturnBlendProgress(Blendable<T> from, Blendable<T> to, float value)
    {
        if (ReferenceEquals(from.Target, to.Target)) return 0;
        var (start, end) = (to.Range.Minimum, from.Range.Maximum);
        return start == end ? 1 : (value - start) / (end - start);
    }

    public void Blend(float blend)
    {
        if (_blendables.Length == 0) return;
        var (from, to, progress) = Find(blend);
        Blend(from, to, progress);
    }

    /// <summary>The two targets that show at a value, and how far the second has faded in.</summary>
    public (T From, T To, float Progress) Find(float blend)
    {
        Blendable<T>? from = null, to = null;
        foreach (var blendable in _blendables)
        {
            if (!blendable.Range.ReturnContainsValue(blend)) continue;
            if (to is not null)
                throw new NotSupportedException("Blending between more then 2 blendables is not supported! "
                    + "Make sure no more then 2 Blendable ranges overlap.");
            if (from is null) from = blendable;
            else to = blendable;
        }
        from ??= _blendables[0];
        to ??= from;
        return (from.Target, to.Target, ReturnBlendProgress(from, to, blend));
    }

    protected abstract void Blend(T from, T to, float progress);
}

public sealed class SkyBoxBlender : Blender<Skybox>
{
    protected override void Blend(Skybox from, Skybox to, float progress) =>
        Daylight.Now = LightPreset.Blend(from.Light, to.Light, progress);
}

public sealed class MaterialBlender : Blender<Material>
{
    [Authored] MeshRenderer _renderer = null!;
    /// <summary>Textures don't blend: these come from the first material.</summary>
    [Authored] string[] _texturesToSwap = [];

    public void Enable()
    {
        foreach (var name in _texturesToSwap)
            if (Blendables is [var first, ..] && first.Target.Values.GetTexture(name) is { } texture)
                _renderer.Values.Set(name, texture);
    }

    protected override void Blend(Material from, Material to, float progress) =>
        _renderer.Values.Blend(from.Values, to.Values, progress);
}

public sealed class VolumeBlender : Blender<GradingVolume>
{
    public void Enable() => SetActive(true);

    public void Disable() => SetActive(false);

    protected override void Blend(GradingVolume from, GradingVolume to, float progress)
    {
        // A jump in time can leave a volume's range without fading it out.
        for (var i = 0; i < Blendables.Count; i++) Blendables[i].Target.Weight = 0;
        from.Weight += 1 - progress;
        to.Weight += progress;
    }

    void SetActive(bool active)
    {
        foreach (var blendable in Blendables) blendable.Target.SceneObject.SetActive(active);
    }
}
