namespace Keel;

/// <summary>The canvases in play, and the UI's place in the frame.</summary>
public static class Ui
{
    sealed class State
    {
        public readonly List<Canvas> Canvases = [];
        public bool HasJoined;
    }

    static readonly PerProcess<State> Current = new(() => new());

    public static IReadOnlyList<Canvas> Canvases => Current.Value.Canvases;

    /// <summary>The canvases to draw, from back to front; those that lie inside others come with them.</summary>
    public static IEnumerable<Canvas> Drawn =>
        Current.Value.Canvases.Where(canvas => canvas.IsRoot || canvas.HasOwnOrder).OrderBy(canvas => canvas.SortingOrder);

    /// <summary>Brings the layout of everything up to date at once.</summary>
    public static void UpdateLayout() => LayoutPass.RunMarked();

    internal static void Join(Canvas canvas)
    {
        var state = Current.Value;
        state.Canvases.Add(canvas);
        if (state.HasJoined) return;
        state.HasJoined = true;
        Frame.Join(Stage.Layout, LayoutPass.RunMarked);
        Screen.Changed.Value.Add(() =>
        {
            foreach (var shown in state.Canvases.ToArray()) shown.FitScreen();
        });
    }

    internal static void Leave(Canvas canvas) => Current.Value.Canvases.Remove(canvas);
}
