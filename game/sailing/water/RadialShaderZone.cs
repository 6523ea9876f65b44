namespace WrackleGame;

/// <summary>A round zone, such as a weather on the chart: sizes its flat meshes and tells their shaders where it lies.</summary>
public sealed class RadialShaderZone : Component
{
    [Authored] float _radius = 5;
    [Authored] MeshRenderer[] _renderers = [];

    public float Radius
    {
        get => _radius;
        set
        {
            _radius = value;
            foreach (var renderer in _renderers)
            {
                if (!renderer.Exists()) continue;
                renderer.Transform.LocalScale = new(2 * value, 1, 2 * value);
                renderer.Values.Set("_ZoneCenterWS", new Vector4(Transform.Position, 0));
                renderer.Values.Set("_Radius", value);
            }
        }
    }

    public void Initialize(float radius) => Radius = radius;
}
