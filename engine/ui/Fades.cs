/*
 * Keeps the running fades in one list and advances them from a single step in the late stage. Step
 * hands each graphic its progress, then drops fades that are over or whose graphic is gone.
 */
namespace Keel;

/// <summary>Runs the changes of colour and look of graphics; an idle canvas has none.</summary>
static class Fades
{
    sealed class State
    {
        public readonly List<Fade> Running = [];
        public bool HasJoined;
    }

    sealed record Fade(Graphic Graphic, float Start, float Seconds)
    {
        /// <summary>
        /// Seconds must be above zero; Graphic.BeginFade checks that before it calls Start.
        /// </summary>
        public float Progress => ((Clock.UnscaledNow - Start) / Seconds).Clamp01();
    }

    static readonly PerProcess<State> Current = new(() => new());

    public static void Start(Graphic graphic, float seconds)
    {
        // A new fade replaces the old one, or both would set the look in turn.
        Stop(graphic);
        var state = Current.Value;
        if (!state.HasJoined) Frame.Join(Stage.Late, Step);
        state.HasJoined = true;
        state.Running.Add(new(graphic, Clock.UnscaledNow, seconds));
    }

    public static void Stop(Graphic graphic)
    {
        var running = Current.Value.Running;
        for (var i = running.Count - 1; i >= 0; i--)
            if (ReferenceEquals(running[i].Graphic, graphic)) running.RemoveAt(i);
    }

    static void Step()
    {
        var running = Current.Value.Running;
        if (running.Count == 0) return;
        // ShowFade must not start or stop a fade, as that would change the list during this loop.
        foreach (var fade in running)
            if (fade.Graphic.Exists()) fade.Graphic.ShowFade(fade.Progress);
        running.RemoveAll(fade => !fade.Graphic.Exists() || fade.Progress >= 1);
    }
}
