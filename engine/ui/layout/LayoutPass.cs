/*
 * Keeps the sizes and places of UI rectangles up to date. Mark flags a rectangle and all above it
 * as stale and notes the topmost; RunMarked settles each of these with Measure, Arrange and, at
 * the end, Calm. The stale flags tell Measure what to work out again, and IsUnsettled tells
 * Arrange and Calm where to go. Marks and resizes that come during a pass are collected and dealt
 * with after it.
 */
namespace Keel;

/// <summary>
/// Measures from the leaves up and places from the root down, first all widths, then all heights, since a text's height follows
/// from its width. Only what was marked is looked at.
/// </summary>
static class LayoutPass
{
    sealed class State
    {
        public readonly HashSet<RectTransform> Marked = [];
        /// <summary>
        /// MarkedMeanwhile waits for the pass to end and Resized for the next telling. Telling is
        /// the batch being told now; while it holds anything, TellResized is at work.
        /// </summary>
        public readonly List<RectTransform> MarkedMeanwhile = [], Resized = [], Telling = [];
        public bool IsRunning;
    }

    static readonly PerProcess<State> Current = new(() => new());

    public static void Mark(RectTransform rect)
    {
        if (rect.SceneObject is not { IsInPlay: true })
        {
            // A template; maybe on another thread.
            Spoil(rect);
            return;
        }
        var state = Current.Value;
        if (state.IsRunning)
        {
            // The pass is reading and clearing the flags right now; Settle marks these again once
            // it is done.
            state.MarkedMeanwhile.Add(rect);
            return;
        }
        Spoil(rect);
        var top = rect;
        while (top.Parent is RectTransform parent)
        {
            // All three flags are asked for below, since a resize during a pass sets only two of
            // them.
            top = parent;
            // Marked before, and with it all above.
            if (top.Layout is { IsUnsettled: true, IsWidthStale: true, IsHeightStale: true }) return;
            Spoil(top);
        }
        state.Marked.Add(top);
    }

    static void Spoil(RectTransform rect) =>
        rect.Layout.IsWidthStale = rect.Layout.IsHeightStale = rect.Layout.IsUnsettled = true;

    public static void Resized(RectTransform rect)
    {
        // A rectangle without any UiElement has nobody to tell and nothing to lay out.
        if (rect.SceneObject is not { ActiveInHierarchy: true } || !HasElements(rect)) return;
        var state = Current.Value;
        state.Resized.Add(rect);
        if (!state.IsRunning)
        {
            Mark(rect);
            TellResized(state);
            return;
        }
        // The pass is above it and comes by; a new width may ask for another height.
        for (var at = rect; at is { Layout.IsUnsettled: false }; at = at.Parent as RectTransform) at.Layout.IsUnsettled = true;
        // Each loop stops at the first ancestor that has its own flag set, and the two flags
        // needn't agree, so they climb separately.
        for (var at = rect; at is { Layout.IsHeightStale: false }; at = at.Parent as RectTransform)
            at.Layout.IsHeightStale = true;
    }

    static bool HasElements(RectTransform rect)
    {
        foreach (var component in rect.SceneObject.Components)
            if (component is UiElement) return true;
        return false;
    }

    public static void RunMarked()
    {
        var marked = Current.Value.Marked;
        // Who hears of his new size may mark more; what never settles must not hang the frame.
        for (var turn = 0; marked.Count > 0 && turn < 4; turn++)
        {
            // A copy, since settling can mark more. After four turns the rest stays marked for the
            // next call.
            RectTransform[] tops = [.. marked];
            marked.Clear();
            foreach (var top in tops)
                if (top.SceneObject.ActiveInHierarchy) Settle(top);
        }
    }

    /// <summary>
    /// Settles one rectangle at once, without measuring its parents again. During a pass it does
    /// nothing.
    /// </summary>
    public static void Rebuild(RectTransform rect)
    {
        if (Current.Value.IsRunning) return;
        Spoil(rect);
        Settle(rect);
    }

    static void Settle(RectTransform rect)
    {
        var state = Current.Value;
        state.IsRunning = true;
        try
        {
            for (var axis = 0; axis < 2; axis++)
            {
                Measure(rect, axis);
                Arrange(rect, axis);
            }
            // Only after both axes, because Arrange needs IsUnsettled for the heights as well.
            Calm(rect);
        }
        finally { state.IsRunning = false; }
        // IsRunning must be false by now, or Mark would add to the very list being read.
        foreach (var marked in state.MarkedMeanwhile) Mark(marked);
        state.MarkedMeanwhile.Clear();
        TellResized(state);
    }

    static void TellResized(State state)
    {
        // Whoever hears of it may resize others: they are told by the outer loop.
        if (state.Telling.Count > 0) return;
        while (state.Resized.Count > 0)
        {
            // Moved to a second list, so that handlers can add to Resized while this batch is
            // read.
            state.Telling.AddRange(state.Resized);
            state.Resized.Clear();
            foreach (var rect in state.Telling)
                foreach (var component in rect.SceneObject.Components)
                {
                    if (component is not UiElement { IsActiveAndEnabled: true } element) continue;
                    try { element.OnSizeChanged(); }
                    catch (Exception error) { Log.Exception(error, element); }
                }
            state.Telling.Clear();
        }
    }

    /// <summary>
    /// Returns the stored sizes unless they are stale. Children come first, since a group's Measure
    /// builds on what they ask for.
    /// </summary>
    public static LayoutSizes Measure(RectTransform rect, int axis)
    {
        // A reference, so that the sizes and flags set below land in the rectangle itself.
        ref var state = ref rect.Layout;
        if (!(axis == 0 ? state.IsWidthStale : state.IsHeightStale)) return axis == 0 ? state.Width : state.Height;
        foreach (var child in rect.Children)
            if (child is RectTransform below && IsShown(below)) Measure(below, axis);

        LayoutSizes asked = default;
        LayoutElement? word = null;
        foreach (var component in rect.SceneObject.Components)
        {
            if (component is not UiElement { Enabled: true, IsAlive: true } element) continue;
            // Set aside so that it overrides the joined sizes whatever the order of the
            // components; of several, the last counts.
            if (element is LayoutElement found) word = found;
            else asked = asked.Join(Ask(element, axis));
        }
        if (word.Exists()) asked = word.Override(asked, axis);
        // Keeps the preferred size from falling below the minimum, also after an override.
        asked = asked with { Preferred = MathF.Max(asked.Min, asked.Preferred) };
        if (axis == 0) (state.Width, state.IsWidthStale) = (asked, false);
        else (state.Height, state.IsHeightStale) = (asked, false);
        return asked;
    }

    // One that fails asks for nothing: a pass that broke off would leave all it had marked unsettled for ever.
    static LayoutSizes Ask(UiElement element, int axis)
    {
        try { return element.Measure(axis); }
        catch (Exception error)
        {
            Log.Exception(error, element);
            return default;
        }
    }

    static void Arrange(RectTransform rect, int axis)
    {
        if (!rect.Layout.IsUnsettled) return;
        // Fitters go first, so that the elements arrange their children in the final size. The
        // children follow last, as their sizes come from here.
        foreach (var component in rect.SceneObject.Components)
            if (component is ContentFitter { Enabled: true, IsAlive: true } fitter) fitter.Fit(axis);
        foreach (var component in rect.SceneObject.Components)
        {
            if (component is not UiElement { Enabled: true, IsAlive: true } element) continue;
            try { element.Arrange(axis); }
            catch (Exception error) { Log.Exception(error, element); }
        }

        foreach (var child in rect.Children)
            if (child is RectTransform below && IsShown(below)) Arrange(below, axis);
    }

    static void Calm(RectTransform rect)
    {
        if (!rect.Layout.IsUnsettled) return;
        rect.Layout.IsUnsettled = false;
        foreach (var child in rect.Children)
            if (child is RectTransform below && IsShown(below)) Calm(below);
    }

    /// <summary>
    /// The parents' state isn't asked, since the pass comes down from above and has stopped at a
    /// hidden one.
    /// </summary>
    public static bool IsShown(RectTransform rect) => rect.SceneObject is { ActiveSelf: true, IsAlive: true };
}
