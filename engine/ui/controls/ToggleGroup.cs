namespace Keel;

/// <summary>Keeps at most one of its toggles on: the one switched on last.</summary>
public class ToggleGroup : Component
{
    [Authored] bool _allowsNone;

    readonly List<Toggle> _toggles = [];

    /// <summary>The one that is on can be switched off.</summary>
    public bool AllowsNone { get => _allowsNone; set => _allowsNone = value; }

    /// <summary>The one that is on.</summary>
    [OnlyAlive] public Toggle? Chosen => _toggles.Find(static toggle => toggle.IsOn);

    internal void Join(Toggle toggle)
    {
        if (_toggles.Contains(toggle)) return;
        _toggles.Add(toggle);
        if (toggle.IsOn) SwitchOthersOff(toggle, notify: true);
    }

    internal void Leave(Toggle toggle) => _toggles.Remove(toggle);

    internal bool MaySwitchOff(Toggle toggle) =>
        _allowsNone || _toggles.Exists(other => !ReferenceEquals(other, toggle) && other.IsOn);

    internal void SwitchOthersOff(Toggle on, bool notify)
    {
        foreach (var toggle in _toggles.ToArray())
            if (!ReferenceEquals(toggle, on)) Switch(toggle, notify);
    }

    static void Switch(Toggle toggle, bool notify)
    {
        if (notify) toggle.IsOn = false;
        else toggle.SetIsOnWithoutNotify(false);
    }
}
