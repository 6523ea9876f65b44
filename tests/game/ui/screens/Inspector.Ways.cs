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
        if (reached.Count > 1 && Losses.Contains(selected.Name)) Note(selected, "is selected first");
        foreach (var control in window.GetAllInChildren<Selectable>())
            if (control.IsInteractable() && !reached.Contains(control) && !HasButton(control))
                Note(control, "can't be reached", $"from {selected.Name}");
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
    /// "Back" closes windows, the shoulders turn pages, tables and rows with steps have buttons of their own, the cross leads to
    /// the standing orders and the lessons, and lists scroll with the selection.
    /// </summary>
    static bool HasButton(Selectable control) => control.Name is "Close" or "Orders" or "Help" || control is Scrollbar
        || control.Transform.Parent!.SceneObject.Name is "Tabs" or "Cells" or "Cards" or "limit_field"
        || control.Transform.Parent.SceneObject.Get<TabGroup>().Exists()
        || control.Get<CtlmapButton>() is { Interactable: true, ActionImage.IsActiveAndEnabled: true };
}
