using System.Numerics;

namespace Keel;

public enum CanvasSpace
{
    /// <summary>Over the whole window; the world coordinates of what is on it are the window's pixels.</summary>
    Screen,
    /// <summary>Stands in the world, as large as its rectangle and its transform say.</summary>
    World,
}

/// <summary>
/// Draws the rectangles below it. A canvas inside another one keeps its own draw list, so that a window which changes all the
/// time leaves the rest alone.
/// </summary>
public class Canvas : UiElement
{
    readonly DrawList _list = new();
    bool _isDrawingStale = true;
    float _scaleFactor = 1;

    [Authored] CanvasSpace _space;
    [Authored] int _sortingOrder;
    [Authored] bool _hasOwnOrder, _catchesPointer = true, _canBeCovered;
    /// <summary>Where it isn't zero, the scale follows the window so that this many units always fit in.</summary>
    [Authored] Vector2 _designSize;

    internal PaintContext? PaintedIn;

    public CanvasSpace Space { get => _space; set { _space = value; FitScreen(); } }

    /// <summary>Higher ones lie in front. Inside another canvas it counts only with <see cref="HasOwnOrder"/>.</summary>
    public int SortingOrder { get => _sortingOrder; set { _sortingOrder = value; Ui.Reordered(); } }

    /// <summary>A canvas inside another one leaves its place there and is sorted among the outer ones.</summary>
    public bool HasOwnOrder { get => _hasOwnOrder; set { _hasOwnOrder = value; Ui.Reordered(); MarkAllDrawing(); } }

    /// <summary>What is on it can be hit by the pointer.</summary>
    public bool CatchesPointer { get => _catchesPointer; set { _catchesPointer = value; Ui.Changed(); } }

    /// <summary>In the world: what stands in front of it hides it. Others are drawn over everything, as signs are.</summary>
    public bool CanBeCovered => _canBeCovered;

    /// <summary>Pixels per unit.</summary>
    public float ScaleFactor
    {
        get => IsRoot || !Root.Exists() ? _scaleFactor : Root.ScaleFactor;
        set
        {
            _scaleFactor = value > 0
                ? value
                : throw new ArgumentOutOfRangeException(nameof(value), value, "A canvas needs a scale above zero");
            _designSize = default;
            FitScreen();
        }
    }

    /// <summary>No other canvas lies around it.</summary>
    public bool IsRoot => Transform.Parent is not RectTransform parent || !parent.FindCanvas().Exists();

    /// <summary>Neither it nor a canvas around it was switched off.</summary>
    public bool IsShown
    {
        get
        {
            for (var at = Transform; at is { }; at = at.Parent)
                if (at is RectTransform { OwnCanvas: { IsAlive: true, IsActiveAndEnabled: false } }) return false;
            return true;
        }
    }

    /// <summary>The outermost canvas around it, or itself.</summary>
    public Canvas? Root => RectTransform.FindRootCanvas();

    /// <summary>What to draw now; worked out here when something changed.</summary>
    public DrawList Drawing
    {
        get
        {
            if (!_isDrawingStale) return _list;
            _isDrawingStale = false;
            CanvasPainter.Paint(this, _list);
            return _list;
        }
    }

    /// <summary>Takes the list's coordinates to the world, for a canvas that stands there.</summary>
    public Matrix4x4 DrawingToWorld =>
        Root.Exists() && Root.Space == CanvasSpace.World ? Root.Transform.ToWorldMatrix : Matrix4x4.Identity;

    protected internal override void OnCreated() => RectTransform.OwnCanvas = this;

    protected internal override void OnEnabled()
    {
        Ui.Join(this);
        MarkAllDrawing();
        MarkLayout();
        FitScreen();
    }

    protected internal override void OnDisabled()
    {
        Ui.Leave(this);
        (Transform.Parent as RectTransform).OrNull()?.MarkDrawing();
    }

    internal new void MarkDrawing()
    {
        _isDrawingStale = true;
        Ui.Changed();
    }

    internal void FitScreen()
    {
        if (_space != CanvasSpace.Screen || !SceneObject.IsInPlay || !IsRoot) return;
        var screen = Screen.Size;
        if (_designSize.X > 0 && _designSize.Y > 0) _scaleFactor = MathF.Min(screen.X / _designSize.X, screen.Y / _designSize.Y);
        var rect = RectTransform;
        rect.Pin(new(0.5f), Vector2.Zero, screen / _scaleFactor);
        rect.LocalScale = new(_scaleFactor);
        rect.LocalRotation = Quaternion.Identity;
        rect.Position = new(screen / 2, 0);
    }

    void MarkAllDrawing()
    {
        MarkDrawing();
        (Transform.Parent as RectTransform).OrNull()?.MarkDrawing();
    }
}
