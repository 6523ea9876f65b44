/*
 * Start lists a fade and, the first time, joins Step to the frame's late stage; Step then moves
 * the tints by unscaled time and drops the fades that are over.
 */
namespace Keel;

/// <summary>Runs the colour changes of controls; an idle canvas has none.</summary>
static class TintFades
{
    sealed class State
    {
        public readonly List<Fade> Running = [];
        public bool HasJoined;
    }

    sealed record Fade(Graphic Graphic, Color From, Color To, float Start, float Seconds);

    static readonly PerProcess<State> Current = new(() => new());

    public static void Start(Graphic graphic, Color to, float seconds)
    {
        // Comes before the comparison, so that asking for the present tint still ends a fade
        // leading away from it.
        Stop(graphic);
        if (graphic.Tint == to) return;
        var state = Current.Value;
        if (!state.HasJoined) Frame.Join(Stage.Late, Step);
        state.HasJoined = true;
        state.Running.Add(new(graphic, graphic.Tint, to, Clock.UnscaledNow, seconds));
    }

    public static void Stop(Graphic graphic) => Current.Value.Running.RemoveAll(fade => ReferenceEquals(fade.Graphic, graphic));

    static void Step()
    {
        var running = Current.Value.Running;
        if (running.Count == 0) return;
        foreach (var fade in running)
            if (fade.Graphic.Exists()) fade.Graphic.SetTint(Color.Lerp(fade.From, fade.To, (Clock.UnscaledNow - fade.Start) / fade.Seconds));
        // Only after the tints are set: a fade of 0.2 seconds met at 0.25 still gets its last
        // step, at 1.25.
        running.RemoveAll(fade => !fade.Graphic.Exists() || Clock.UnscaledNow - fade.Start >= fade.Seconds);
    }
}
