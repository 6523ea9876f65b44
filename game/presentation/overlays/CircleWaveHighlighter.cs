namespace WrackleGame;

/// <summary>A ring that rides the waves and shows a radius, in another colour where it reaches beyond a range.</summary>
public class CircleWaveHighlighter : Component
{
    const float MeshRadius = 5;

    static readonly PerProcess<Dictionary<int, Mesh>> Planes = new(() => []);

    /// <summary>Squares along a side of the mesh, from the smallest ring to one as large as the map.</summary>
    [Authored] float _minimumTesselation = 8, _maximumTesselation = 16;

    MeshRenderer? _renderer;

    /// <summary>What its shader reads.</summary>
    public ShaderValues Values => Renderer.Values;

    MeshRenderer Renderer
    {
        get
        {
            if (_renderer.Exists()) return _renderer;
            _renderer = GetInChildren<MeshRenderer>(includeInactive: true) ?? Add<MeshRenderer>();
            (_renderer.Material, _renderer.CastsShadow) = (Material.Ring, false);
            return _renderer;
        }
    }

    /// <summary>A ring of one colour, filled as far as drifters swim.</summary>
    public virtual void Initialize(float radius, Vector3 position, Color color)
    {
        Place(radius, position, GameplaySettings.ReturnSwimmingRadius(), Vector3.Zero);
        SetColor(color, color);
    }

    /// <summary>A ring with a range of its own around the town's heart.</summary>
    public void Initialize(float radius, float range, Vector3 position, Color colorInsideSwimmingRadius,
        Color colorOutsideSwimmingRange)
    {
        Place(radius, position, range, Construction.TownheartPosition);
        SetColor(colorInsideSwimmingRadius, colorOutsideSwimmingRange);
    }

    public void SetRadius(float radius)
    {
        Values.Set("_SelectionDistance", radius);
        Transform.LocalScale = new(radius / MeshRadius);
        var share = radius / (GameSettings.Installed?.GameplaySettings.MapRadius ?? float.PositiveInfinity);
        var squares = Numbers.RoundToInt(Numbers.Lerp(_minimumTesselation, _maximumTesselation, share));
        Renderer.Mesh = Planes.Value.GetValueOrDefault(squares) ?? (Planes.Value[squares] = MeshShapes.Plane(squares));
    }

    public void SetColor(Color color) => Values.Set("_SelectionColor", color);

    public void SetColor(Color mainColor, Color outsideRadiusColor)
    {
        SetColor(mainColor);
        Values.Set("_OutsideSwimmingCollor", outsideRadiusColor);
    }

    void Place(float radius, Vector3 position, float range, Vector3 rangeCenter)
    {
        SetRadius(radius);
        Transform.Position = position;
        Values.Set("_SwimmingRange", range);
        Values.Set("_SwimmingCenter", new Vector4(rangeCenter, 0));
    }
}
