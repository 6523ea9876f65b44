using System.Runtime.InteropServices;

namespace Keel;

/// <summary>Something that can be seen. While it is enabled, cameras that see its layer paint it.</summary>
public abstract class Renderer : Component
{
    [Authored] Color _tint = Color.White;
    [Authored] int _sortingOrder;

    /// <summary>Multiplies the colours.</summary>
    public Color Tint { get => _tint; set => _tint = value; }

    /// <summary>Among see-through things higher is painted later.</summary>
    public int SortingOrder { get => _sortingOrder; set => _sortingOrder = value; }

    public abstract Bounds Bounds { get; }

    /// <summary>Whether any camera has it in view now.</summary>
    public bool IsVisible
    {
        get
        {
            if (!IsActiveAndEnabled) return false;
            foreach (var camera in Camera.All)
                if (camera.SeesLayer(SceneObject.Layer) && camera.Sees(Bounds)) return true;
            return false;
        }
    }
}

/// <summary>The enabled renderers of a kind, for whoever paints them.</summary>
public static class Renderers<T> where T : Renderer
{
    static readonly PerProcess<List<T>> Enabled = new(() => []);

    public static ReadOnlySpan<T> All => CollectionsMarshal.AsSpan(Enabled.Value);

    internal static void Add(T renderer) => Enabled.Value.Add(renderer);

    internal static void Remove(T renderer) => Enabled.Value.Remove(renderer);
}
