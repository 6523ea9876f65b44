namespace Keel;

/// <summary>The canvases in play, and the UI's place in the frame.</summary>
public static class Ui
{
    sealed class State
    {
        public readonly List<Canvas> Canvases = [];
        public Canvas[]? Drawn;
        public int Changes;
        public bool HasJoined;
    }

    static readonly PerProcess<State> Current = new(() => new());

    public static IReadOnlyList<Canvas> Canvases => Current.Value.Canvases;

    /// <summary>The canvases to draw, from back to front; those that lie inside others come with them.</summary>
    public static IReadOnlyList<Canvas> Drawn => Current.Value.Drawn ??=
    [
        .. Current.Value.Canvases
            .Where(canvas => canvas.IsRoot || canvas.HasOwnOrder && canvas.IsShown)
            .OrderBy(canvas => canvas.SortingOrder),
    ];

    /// <summary>Grows with everything that may change what is seen or what the pointer hits.</summary>
    internal static int Changes => Current.Value.Changes;

    internal static void Changed() => Current.Value.Changes++;

    /// <summary>Canvases came, went or changed their order.</summary>
    internal static void Reordered()
    {
        Current.Value.Drawn = null;
        Changed();
    }

    /// <summary>Brings the layout of everything up to date at once.</summary>
    public static void UpdateLayout() => LayoutPass.RunMarked();

    /// <summary>A child with a rectangle, also in a template.</summary>
    public static RectTransform AddPart(SceneObject parent, string name)
    {
        if (parent.IsInPlay) return (RectTransform)new SceneObject(name, parent.Transform).Transform;
        var part = SceneObject.Inert(name, new RectTransform());
        parent.Transform.AttachNew(part.Transform);
        return (RectTransform)part.Transform;
    }

    /// <summary>For controls in templates: what they are large unless their text says a size or stretches them.</summary>
    internal static void SuggestSize(SceneObject target, float width, float height)
    {
        var rect = (RectTransform)target.Transform;
        var size = rect.SizeDelta;
        if (rect.AnchorMin.X == rect.AnchorMax.X && size.X == 0) size.X = width;
        if (rect.AnchorMin.Y == rect.AnchorMax.Y && size.Y == 0) size.Y = height;
        rect.SizeDelta = size;
    }

    internal static T Need<T>(SceneObject target) where T : Component, new() =>
        target.Get<T>() is { } found ? found : target.Add<T>();

    internal static void Join(Canvas canvas)
    {
        var state = Current.Value;
        state.Canvases.Add(canvas);
        Reordered();
        if (state.HasJoined) return;
        state.HasJoined = true;
        Frame.Join(Stage.Layout, LayoutPass.RunMarked);
        Screen.Changed.Value.Add(() =>
        {
            foreach (var shown in state.Canvases.ToArray()) shown.FitScreen();
        });
    }

    internal static void Leave(Canvas canvas)
    {
        Current.Value.Canvases.Remove(canvas);
        Reordered();
    }
}
