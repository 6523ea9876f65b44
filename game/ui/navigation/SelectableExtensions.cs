namespace WrackleGame;

/// <summary>For panels that link their controls by hand. A missing control is passed over.</summary>
public static class SelectableExtensions
{
    public static void SetSelectOnUp(this Selectable? control, Selectable? target)
    {
        if (control.Exists()) control.Navigation = control.Navigation with { Mode = NavigationMode.Explicit, Up = target };
    }

    public static void SetSelectOnRight(this Selectable? control, Selectable? target)
    {
        if (control.Exists()) control.Navigation = control.Navigation with { Mode = NavigationMode.Explicit, Right = target };
    }

    public static void SetSelectOnDown(this Selectable? control, Selectable? target)
    {
        if (control.Exists()) control.Navigation = control.Navigation with { Mode = NavigationMode.Explicit, Down = target };
    }

    public static void SetSelectOnLeft(this Selectable? control, Selectable? target)
    {
        if (control.Exists()) control.Navigation = control.Navigation with { Mode = NavigationMode.Explicit, Left = target };
    }

    public static void SetNavigationMode(this Selectable? control, NavigationMode mode)
    {
        if (control.Exists()) control.Navigation = control.Navigation with { Mode = mode };
    }

    /// <summary>Cuts its links, and those that lead back to it.</summary>
    public static void ClearNavigation(this Selectable? control)
    {
        if (!control.Exists()) return;
        var links = control.Navigation;
        links.Up.SetSelectOnDown(null);
        links.Right.SetSelectOnLeft(null);
        links.Down.SetSelectOnUp(null);
        links.Left.SetSelectOnRight(null);
        control.Navigation = new(links.Mode, links.Wraps);
    }

    /// <summary>Takes back the looks that its animator hasn't shown yet.</summary>
    public static void ResetTriggers(this Selectable? control)
    {
        if (!control.Exists() || control.Get<ILookTriggers>() is not { } animator) return;
        foreach (var look in Enum.GetValues<Look>()) animator.ResetTrigger(control.Triggers.For(look));
    }

    /// <summary>Passes the selection on from a move handler, if the target is shown.</summary>
    public static void Navigate(this UiEvent e, Selectable? control)
    {
        if (control is { IsAlive: true, IsActiveAndEnabled: true }) e.Navigate(control.SceneObject);
    }

    public static void Navigate(this UiEvent e, SceneObject? target)
    {
        if (target is { IsAlive: true, ActiveInHierarchy: true }) e.Selected = target;
    }
}
