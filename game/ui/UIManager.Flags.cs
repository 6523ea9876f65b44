/*
 * Gathers what open panels and registered providers forbid, and answers static queries from the
 * stored result. Adding a provider recomputes at once, while removing one only marks the result as
 * stale until OnLateFrame. Flags count for a gamepad only, blockers for every kind of input.
 */
namespace WrackleGame;

/// <summary>Anything that forbids something while it is registered.</summary>
public interface IUIFlagsProvider : IAlive
{
    PanelContainerFlags Flags { get; }
    bool BlockCancel { get; }
    bool BlockArchitectMode => false;
}

/// <summary>What open windows and others forbid at the moment.</summary>
public sealed partial class UIManager
{
    readonly List<IUIFlagsProvider> _flagsProviders = [];
    bool _updateFlags, _updateBlockers;
    bool _allowCancel = true, _allowArchitectMode = true;

    /// <summary>Imposed on players with a gamepad only.</summary>
    public PanelContainerFlags PanelContainerFlags { get; private set; }

    /// <summary>
    /// Without a UIManager nothing is blocked.
    /// </summary>
    public static bool AllowCancel => GameManager.UIManager?._allowCancel ?? true;

    public static bool AllowArchitectMode => GameManager.UIManager?._allowArchitectMode ?? true;

    public static bool HasFlagsSet(PanelContainerFlags flags) =>
        GameManager.UIManager is { } ui && (ui.PanelContainerFlags & flags) == flags;

    /// <summary>
    /// Not the opposite of HasFlagsSet: with one of two asked flags set, both return false, as they
    /// do without a UIManager.
    /// </summary>
    public static bool HasFlagsNotSet(PanelContainerFlags flags) =>
        GameManager.UIManager is { } ui && (ui.PanelContainerFlags & flags) == 0;

    public static void AddFlagsProvider(IUIFlagsProvider provider) => GameManager.UIManager?.AddUIFlagsProvider(provider);

    public static void RemoveFlagsProvider(IUIFlagsProvider provider) => GameManager.UIManager?.RemoveUIFlagsProvider(provider);

    public void AddUIFlagsProvider(IUIFlagsProvider provider)
    {
        // A provider is listed once at most, so a single removal is enough to lift what it
        // forbids.
        if (_flagsProviders.Contains(provider)) return;
        _flagsProviders.Add(provider);
        UpdateFlags();
        UpdateBlockers();
    }

    public void RemoveUIFlagsProvider(IUIFlagsProvider provider)
    {
        // Several removals in one frame lead to one update. An unknown provider marks nothing.
        if (_flagsProviders.Remove(provider)) _updateFlags = _updateBlockers = true;
    }

    /// <summary>Also when the player changes between mouse and gamepad.</summary>
    public void MarkFlagsDirty() => _updateFlags = true;

    void UpdateFlags()
    {
        _updateFlags = false;
        var flags = PanelContainerFlags.None;
        // With a mouse the flags stay None, which also clears those left from a gamepad.
        if (WrackleInputManager.IsJoystick)
        {
            foreach (var container in OpenPanels) flags |= container.Flags;
            foreach (var provider in _flagsProviders) flags |= provider.Flags;
        }
        // Listeners hear of flags only when the combined value changes; UpdateBlockers dispatches
        // each time it runs.
        if (flags == PanelContainerFlags) return;
        PanelContainerFlags = flags;
        GameEventDispatcher.Dispatch(GameEventType.UIFlagsUpdated);
    }

    void UpdateBlockers()
    {
        _updateBlockers = false;
        _allowCancel = !_flagsProviders.Exists(provider => provider.BlockCancel);
        _allowArchitectMode = !_flagsProviders.Exists(provider => provider.BlockArchitectMode);
        GameEventDispatcher.Dispatch(GameEventType.UIBlockersUpdated);
    }
}
