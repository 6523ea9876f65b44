/*
 * Draws the places and connections of a tile generator on a surface that can be zoomed. Initialize
 * asks the generator for providers, and InitializeNodes replaces the former views with one from
 * each provider, keeping them in a list for the next clearing. The surface is sized by the
 * farthest node, and OnFrame handles the zoom.
 */
namespace WrackleGame;

/// <summary>
/// Only nodes count when the ocean is measured; connections are drawn but don't widen it.
/// </summary>
public enum DebugMapDataProviderType { Node = 0, Connection = 1 }

public interface IDebugMapDataProvider
{
    DebugMapDataProviderType Type { get; }
    Vector2 Position { get; }

    /// <summary>A new view of it on the map's ocean.</summary>
    SceneObject ReturnDebugVisual(DebugMap debugMap);
}

/// <summary>The graph of places that a tile generator has built, on an ocean that can be dragged and zoomed.</summary>
public sealed class DebugMap : Component
{
    const float Margin = 128;

    [Authored] RectTransform _ocean = null!;
    [Authored] DebugMapNode _nodePrefab = null!;
    [Authored] DebugMapConnection _connectionPrefab = null!;
    [Authored] float _zoom = 1, _zoomMax = 1, _zoomMin = 0.1f, _zoomInterval = 0.1f, _mouseScrollMultiplier = 0.01f;
    [Authored] InputField? _widthField, _heightField;
    [Authored] Button _recenterButton = null!;

    readonly List<SceneObject> _debugBehaviours = [];

    public RectTransform Ocean => _ocean;
    public DebugMapNode NodePrefab => _nodePrefab;
    public DebugMapConnection ConnectionPrefab => _connectionPrefab;

    protected override void OnCreated() => _recenterButton.Clicked.Add(Recenter);

    protected override void OnFrame()
    {
        var steps = (Keyboard.WentDown(Key.KeypadPlus) ? 1 : 0) - (Keyboard.WentDown(Key.KeypadMinus) ? 1 : 0);
        // Wheel and keys add up, and both keys in one frame cancel out.
        Zoom(Mouse.Wheel.Y * _mouseScrollMultiplier + steps * _zoomInterval);
    }

    public void Initialize(TileGenerator tileGenerator)
    {
        List<IDebugMapDataProvider> providers = [];
        // If the generator offers nothing, the former views stay.
        if (tileGenerator.TryPopulateDebugNodeDataProvider(providers)) InitializeNodes(providers);
    }

    /// <summary>The ocean only ever grows.</summary>
    public void InitializeNodes(IEnumerable<IDebugMapDataProvider> providers)
    {
        ClearDebugBehaviours();
        var reach = 0f;
        foreach (var provider in providers)
        {
            _debugBehaviours.Add(provider.ReturnDebugVisual(this));
            if (provider.Type == DebugMapDataProviderType.Node)
                reach = MathF.Max(reach, MathF.Max(MathF.Abs(provider.Position.X), MathF.Abs(provider.Position.Y)));
        }
        // Doubled because positions are measured from the middle. A farthest node at (300, -500)
        // gives (500 + 128) * 2 = 1256, and no nodes give 256.
        var oceanSize = (reach + Margin) * 2;
        _ocean.Size = Vector2.Max(_ocean.Size, new(oceanSize));
        _widthField.OrNull()?.ShowNumber(MathF.Floor(oceanSize));
        _heightField.OrNull()?.ShowNumber(MathF.Floor(oceanSize));
    }

    public void ClearDebugBehaviours()
    {
        _debugBehaviours.ForEach(view => view.Destroy());
        _debugBehaviours.Clear();
    }

    public void Zoom(float zoomChange)
    {
        _zoom = Math.Clamp(_zoom + zoomChange, _zoomMin, _zoomMax);
        // OnFrame also calls this with a change of 0. The comparison saves needless writes, yet
        // still applies the authored zoom in the first frame.
        if (_ocean.LocalScale.X != _zoom) _ocean.LocalScale = new(_zoom, _zoom, 1);
    }

    public void Recenter() => _ocean.AnchoredPosition = Vector2.Zero;
}
