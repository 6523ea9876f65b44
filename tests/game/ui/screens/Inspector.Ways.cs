using WrackleGame;

namespace Wrackle.Tests;

// With a gamepad in hand: the selection can be seen, threatens nothing, and gets everywhere that a mouse does.
sealed partial class Inspector
{
    /// <summary>What nobody should press by mistake, as a window opens.</summary>
    static readonly string[] Losses =
        ["Close", "Back", "Remove", "Salvage", "Delete", "Discard", "Reset", "Stop", "Quit", "Abandon", "Clear"];

    void CheckWays()
    {
        var selected = EventSystem.Current!.Selected.OrNull()?.Get<Selectable>();
        if (!selected.Exists())
        {
            if (WrackleInputManager.IsAtButtons) Note(GameManager.UIManager!.OpenPanels[^1], "has nothing selected");
            return;
        }
        if (WindowOf(selected) is not { } window) return;
        var reached = Reach(selected);
        // An ornament has only a name.
        var hasUse = reached.Exists(control => control.Name != "Rename" && !Losses.Contains(control.Name));
        if (hasUse && Losses.Contains(selected.Name)) Note(selected, "is selected first");
        foreach (var control in window.GetAllInChildren<Selectable>())
            if (control.IsActiveAndEnabled && control.IsInteractable() && !reached.Contains(control) && !HasButton(control))
                Note(control, "can't be reached",
                    $"from {selected.Name}; if a key or a menu does the same, it needs 'navigation: None'");
        foreach (var control in reached)
            if (!control.Transform.IsChildOf(window.Transform)) Note(control, $"is reached from {window.Name}");
    }

    static CanvasGroup? WindowOf(Selectable control)
    {
        for (var at = control.Transform; at is { }; at = at.Parent)
            if (at.SceneObject.Get<CanvasGroup>() is { Enabled: true, HoldsNavigation: true } window) return window;
        return null;
    }

    public static List<Selectable> Reach(Selectable start)
    {
        var reached = new List<Selectable> { start };
        for (var i = 0; i < reached.Count; i++)
        {
            var at = reached[i];
            // A long list scrolls with the selection.
            at.GetInParents<ScrollView>().OrNull()?.Reveal(at.RectTransform);
            foreach (var next in new[]
            {
                at.FindSelectableOnUp(), at.FindSelectableOnDown(), at.FindSelectableOnLeft(), at.FindSelectableOnRight(),
            })
                if (next.Exists() && next.IsActiveAndEnabled && !reached.Contains(next)) reached.Add(next);
        }
        return reached;
    }

    /// <summary>
    /// "Back" closes windows. What the way leaves out on purpose is done otherwise: by a shoulder, or from its row.
    /// </summary>
    static bool HasButton(Selectable control) => control.Navigation.Mode == NavigationMode.None || control.Name is "Close"
        || control.Get<CtlmapButton>() is { Interactable: true, ActionImage.IsActiveAndEnabled: true };
}
