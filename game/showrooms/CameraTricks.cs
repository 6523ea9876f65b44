namespace WrackleGame;

/// <summary>What the renderer can do beyond the game's own scenes: a glowing outline, and a layer drawn into a texture.</summary>
public sealed class CameraTricks : Component
{
    const int HiddenLayer = 5;

    [Authored] SceneObject _outlined = null!, _seenFromAbove = null!;
    [Authored] SpriteRenderer _screen = null!;
    [Authored] LightBillboard _pane = null!;

    protected override void OnStarted()
    {
        _outlined.Add<OutlineMark>().Collect();
        _pane.Renderer.Mesh = MeshShapes.Plane(1);
        _pane.SetColor(new(1, 0.6f, 0.3f));

        _seenFromAbove.SetLayerRecursively(HiddenLayer);
        var target = RenderTargetManager.AllocateRenderTarget("Above", 1 << HiddenLayer, orthographicCamera: true, depth: -1,
            RenderTargetDownSample.QUARTER);
        _screen.Texture = target.Target;
        target.OnResize.Add(resized => _screen.Texture = resized.Target);
    }
}
