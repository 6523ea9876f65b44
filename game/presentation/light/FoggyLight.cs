namespace WrackleGame;

/// <summary>A halo of lit mist around a lamp. It can drive a real light too.</summary>
public sealed class FoggyLight : Component
{
    public enum BlendModeEnum { Additive = 0, AlphaBlended = 1 }

    /// <summary>A plane is ten metres across, and the halo has faded long before.</summary>
    const float PlaneScale = 0.6f;

    [Authored] public BlendModeEnum BlendMode;
    [Authored] public Color PointLightColor = Color.White;
    [Authored] public float PointLightIntensity = 1;
    /// <summary>Multiplies the intensity for the halo alone.</summary>
    [Authored] public float FoggyLightIntensity = 1;
    /// <summary>How steeply the halo fades, at least 1.</summary>
    [Authored] public float PointLightExponent = 5;
    /// <summary>Metres along the view; in front of the lamp its own post doesn't cut the halo.</summary>
    [Authored] public float Offset = -2;
    [Authored] public int DrawOrder = 1;
    [Authored] public bool AttatchLight;
    /// <summary>Left out, it is the object's own, made if need be.</summary>
    [Authored] public Light? AttachedLight;

    MeshRenderer _halo = null!;

    protected override void OnCreated()
    {
        _halo = new SceneObject("Halo", Transform).Add<MeshRenderer>();
        (_halo.Material, _halo.Mesh, _halo.CastsShadow) = (BlendMode == BlendModeEnum.Additive
            ? Material.Halo
            : new(Material.Halo.Shader, Blending.Transparent), MeshShapes.Plane(1), false);
        _halo.Transform.LocalScale = new(PlaneScale);
        _halo.Enabled = Enabled;
    }

    protected override void OnEnabled()
    {
        _halo.Enabled = true;
        DriveLight();
    }

    protected override void OnLateFrame()
    {
        PointLightExponent = Math.Max(1, PointLightExponent);
        _halo.SortingOrder = DrawOrder;
        _halo.Values.Set("PointLightPosition", new Vector4(Transform.Position, 0));
        _halo.Values.Set("PointLightColor", PointLightColor);
        _halo.Values.Set("PointLightIntensity", FoggyLightIntensity * PointLightIntensity);
        _halo.Values.Set("PointLightExponent", PointLightExponent);
        _halo.Values.Set("coverage", BlendMode == BlendModeEnum.Additive ? 0f : 1);
        if (Camera.Main is { Transform: var view })
        {
            _halo.Transform.Position = Transform.Position + (Transform.Position - view.Position).Direction() * Offset;
            _halo.Transform.Rotation = view.Rotation * Angles.FromEuler(-90, 0, 0);
        }
        DriveLight();
    }

    protected override void OnDisabled()
    {
        _halo.Enabled = false;
        AttachedLight.OrNull()?.Enabled = false;
    }

    public bool ReturnIsLightAttached(Light? light) =>
        light.Exists() && AttatchLight && light == (AttachedLight.OrNull() ?? Get<Light>());

    void DriveLight()
    {
        if (AttatchLight) AttachedLight = AttachedLight.OrNull() ?? Get<Light>() ?? SceneObject.Add<Light>();
        if (!AttachedLight.Exists()) return;
        AttachedLight.Enabled = AttatchLight;
        (AttachedLight.Intensity, AttachedLight.Color) = (PointLightIntensity / 2, PointLightColor);
    }
}
