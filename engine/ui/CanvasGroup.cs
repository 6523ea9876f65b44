namespace Keel;

/// <summary>Fades, locks or lets the pointer through for all below it.</summary>
public class CanvasGroup : UiElement
{
    [Authored] float _alpha = 1;
    [Authored] bool _interactable = true, _catchesPointer = true, _ignoresParentGroups, _holdsNavigation;

    public float Alpha
    {
        get => _alpha;
        set
        {
            value = value.Clamp01();
            if (_alpha == value) return;
            _alpha = value;
            MarkDrawing();
        }
    }

    /// <summary>Controls below can be used.</summary>
    public bool Interactable
    {
        get => _interactable;
        set
        {
            if (_interactable == value) return;
            _interactable = value;
            foreach (var control in GetAllInChildren<Selectable>()) control.UpdateLook();
        }
    }

    /// <summary>What is below can be hit by the pointer.</summary>
    public bool CatchesPointer { get => _catchesPointer; set { _catchesPointer = value; Ui.Changed(); } }

    public bool IgnoresParentGroups { get => _ignoresParentGroups; set { _ignoresParentGroups = value; MarkDrawing(); } }

    /// <summary>Keys and pads don't lead out of it, nor into it from elsewhere: a window.</summary>
    public bool HoldsNavigation { get => _holdsNavigation; set => _holdsNavigation = value; }

    protected internal override void OnEnabled() => MarkDrawing();

    protected internal override void OnDisabled() => MarkDrawing();

    /// <summary>The nearest group from here up that holds the navigation.</summary>
    internal static CanvasGroup? NavigationHolder(Transform start)
    {
        for (var at = start; at is { }; at = at.Parent)
            if (at.SceneObject.Get<CanvasGroup>() is { Enabled: true, HoldsNavigation: true } group) return group;
        return null;
    }

    /// <summary>Asks the groups from here up, until one doesn't hold or ignores those above.</summary>
    internal static bool AllAbove(Transform start, Func<CanvasGroup, bool> holds)
    {
        for (var at = start; at is { }; at = at.Parent)
        {
            if (at.SceneObject.Get<CanvasGroup>() is not { Enabled: true } group) continue;
            if (!holds(group)) return false;
            if (group.IgnoresParentGroups) return true;
        }
        return true;
    }
}
