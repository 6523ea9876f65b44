namespace WrackleGame;

/// <summary>
/// Who may have a gamepad's button: the highest priority among those whose action sits on it,
/// and of equals the one that came last.
/// With mouse and keyboard everybody may.
/// </summary>
static class CtlmapPriorities
{
    static readonly PerScene<Dictionary<InputElement, List<ICtlmapComponent>>> ByButton = new(() => []);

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

    public static bool HasPriority(ICtlmapComponent component) =>
        !TryGetButton(component, out var button) || !ByButton.Value.TryGetValue(button, out var rivals)
        || rivals.Count == 0 || rivals[^1] == component;

    static bool TryGetButton(ICtlmapComponent component, out InputElement button)
    {
        var binding = WrackleInputManager.IsJoystick ? WrackleInputManager.GetFirstBinding(component.ActionId) : null;
        button = binding?.Element ?? default;
        return binding is { Element.IsAxis: false };
    }
}
