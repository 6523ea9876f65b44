namespace WrackleGame;

/// <summary>
/// Who may have a gamepad's button: the highest priority among those whose action sits on it,
/// and of equals the one that came last.
/// With mouse and keyboard everybody may.
/// One press, with its release, is for one of them: it isn't left to the next when the first goes away with it.
/// Nor are the presses that follow at once, where the player goes on pressing what has just gone.
/// </summary>
static class CtlmapPriorities
{
    static readonly PerScene<Dictionary<InputElement, List<ICtlmapComponent>>> ByButton = new(() => []);
    static readonly PerScene<(InputElement Button, int Frame, ICtlmapComponent? By)> LastPress = new(() => default);
    static readonly PerScene<(InputElement Button, float Until, ICtlmapComponent? By)> Kept = new(() => default);

    public static void Register(ICtlmapComponent component)
    {
        if (!TryGetButton(component, out var button)) return;
        var rivals = ByButton.Value.GetOrCreate(button);
        if (rivals.Contains(component)) return;
        var at = rivals.FindIndex(rival => rival.Priority > component.Priority);
        rivals.Insert(at < 0 ? rivals.Count : at, component);
    }

    public static void Unregister(ICtlmapComponent component)
    {
        foreach (var rivals in ByButton.Value.Values) rivals.Remove(component);
    }

    public static bool HasPriority(ICtlmapComponent component)
    {
        if (!TryGetButton(component, out var button)) return true;
        if (IsTaken(component, button)) return false;
        if (ByButton.Value.TryGetValue(button, out var rivals) && rivals.Count > 0 && rivals[^1] != component) return false;
        if (!IsKeptFrom(component, button) || !WrackleInputManager.GetButtonDown(component.ActionId)) return true;
        TakePress(Kept.Value.By!);
        return false;
    }

    /// <summary>It goes away, perhaps just as the player was about to press it again.</summary>
    public static void KeepPresses(ICtlmapComponent component)
    {
        if (TryGetButton(component, out var button))
            Kept.Value = (button, Clock.UnscaledNow + WrackleInputManager.SpareSubmitTime, component);
    }

    static bool IsTaken(ICtlmapComponent component, InputElement button)
    {
        var (pressed, frame, by) = LastPress.Value;
        if (pressed != button || by is null || by == component) return false;
        var action = component.ActionId;
        return WrackleInputManager.GetButtonDown(action)
            ? frame == Frame.Number
            : WrackleInputManager.GetButton(action) || WrackleInputManager.GetButtonUp(action);
    }

    static bool IsKeptFrom(ICtlmapComponent component, InputElement button) =>
        Kept.Value is { By: { } gone } kept && kept.Button == button && Clock.UnscaledNow < kept.Until
        && component.Priority < gone.Priority;

    public static void TakePress(ICtlmapComponent component)
    {
        if (TryGetButton(component, out var button)) LastPress.Value = (button, Frame.Number, component);
    }

    static bool TryGetButton(ICtlmapComponent component, out InputElement button)
    {
        var binding = WrackleInputManager.IsJoystick ? WrackleInputManager.GetFirstBinding(component.ActionId) : null;
        button = binding?.Element ?? default;
        return binding is { Element.IsAxis: false };
    }
}
