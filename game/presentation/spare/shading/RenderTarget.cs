namespace WrackleGame;

/// <summary>What the screen's size is divided by.</summary>
public enum RenderTargetDownSample { FULL = 1, HALF = 2, QUARTER = 4 }

/// <summary>A texture into which a child of the main camera draws some layers.</summary>
public sealed class RenderTarget
{
    const float TopDownHeight = 100;

    public RenderTarget(string name, RenderTargetDownSample downSampled, int renderedLayers, bool orthographic, float depth,
        Camera mainCamera)
    {
        (Name, DownSampled) = (name, downSampled);
        Target = MakeTexture();
        mainCamera.Layers &= ~renderedLayers;

        var camera = LinkedCamera = new SceneObject(name + "Camera", mainCamera.Transform).Add<Camera>();
        (camera.FieldOfView, camera.Height, camera.Near, camera.Far, camera.Background) =
            (mainCamera.FieldOfView, mainCamera.Height, mainCamera.Near, mainCamera.Far, mainCamera.Background);
        (camera.Layers, camera.Order, camera.Target, camera.IsOrthographic, camera.Clear) =
            (renderedLayers, depth, Target, orthographic, ClearMode.Color);
    }

    public string Name { get; }
    public RenderTexture Target { get; private set; }
    public RenderTargetDownSample DownSampled { get; set; }
    public Camera LinkedCamera { get; }

    /// <summary>After the texture has been replaced.</summary>
    public Signal<RenderTarget> OnResize { get; } = new();

    /// <summary>An orthographic camera looks down on the scene's middle, north at the top, wherever its parent goes.</summary>
    public void Update()
    {
        if (!LinkedCamera.IsOrthographic) return;
        LinkedCamera.Transform.Position = Vector3.UnitY * TopDownHeight;
        LinkedCamera.Transform.Rotation = Angles.FromEuler(90, 0, 0);
    }

    public void ReSize()
    {
        Target.Release();
        LinkedCamera.Target = Target = MakeTexture();
        OnResize.Raise(this);
    }

    // A minimised window has no pixels, and no card makes a texture of none.
    RenderTexture MakeTexture() =>
        new(Math.Max(1, (int)Screen.Size.X / (int)DownSampled), Math.Max(1, (int)Screen.Size.Y / (int)DownSampled));
}
