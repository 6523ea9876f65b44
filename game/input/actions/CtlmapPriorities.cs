namespace WrackleGame;

/// <summary>
/// Who may have a gamepad's button: the highest priority among those whose action sits on it,
/// and of equals the one that came last.
/// With mouse and keyboard everybody may.
/// One press, with its release, is for one of them: it isn't left to the next when the first goes away with it.
/// </summary>
static class CtlmapPriorities
{
    static readonly PerScene<Dictionary<InputElement, List<ICtlmapComponent>>> ByButton = new(() => []);
    static readonly PerScene<(InputElement Button, int Frame, ICtlmapComponent? By)> LastPress = new(() => default);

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
        return !ByButton.Value.TryGetValue(button, out var rivals) || rivals.Count == 0 || rivals[^1] == component;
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
