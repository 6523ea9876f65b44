namespace WrackleGame;

/// <summary>
/// The look of a weather zone on the chart: a wash of its colour with its pattern, and its icon along the edge.
/// </summary>
public sealed class WorldMapWeatherZone : Component
{
    [Authored] Particles[] _particleSystemsWithRange = [];
    [Authored] RadialShaderZone? _radialShaderZone;
    [Authored] Renderer[] _tinted = [];
    /// <summary>A zone is larger than the view, so one sign in its middle would seldom be seen.</summary>
    [Authored] SpriteRenderer? _signPrefab;
    [Authored] int _signCount = 10;

    readonly List<SpriteRenderer> _signs = [];

    public void Initialize(WeatherManager.Terraformer terraformer)
    {
        foreach (var particles in _particleSystemsWithRange)
        {
            particles.Look = particles.Look.Copy();
            particles.Look.Radius = terraformer.Range;
        }
        _radialShaderZone.OrNull()?.Initialize(terraformer.Range);
        foreach (var renderer in _tinted) renderer.Tint = terraformer.Weather.WorldMapRangeColor;
        if (!_signPrefab.Exists()) return;
        for (var i = 0; i < _signCount; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / _signCount);
            var sign = _signPrefab.InstantiateOnMap(Transform);
            sign.Transform.LocalPosition += new Vector3(cos, 0, sin) * terraformer.Range;
            sign.Sprite = terraformer.Weather.Icon;
            _signs.Add(sign);
        }
    }

    public void ShowSignsWithin(Rect sheet)
    {
        foreach (var sign in _signs) sign.Enabled = sheet.Contains(sign.Transform.Position.Vector2TopDown());
    }
}
