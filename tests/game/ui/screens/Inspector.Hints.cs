using System.Reflection;
using WrackleGame;

namespace Wrackle.Tests;

// With a gamepad in hand: what the hints offer can be done, and a window has no buttons of its own that they keep to themselves.
sealed partial class Inspector
{
    const BindingFlags OwnFields =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public void CheckHints(string screen)
    {
        _screen = screen;
        if (EventSystem.Current!.Selected.OrNull()?.Get<Selectable>() is not { } start) return;
        // At first a window shows itself, and only then what each control is, also the one that it began with.
        var others = Reach(start).Where(control => control != start).DistinctBy(control => (control.GetType(), control.Name));
        foreach (var control in others.Append(start))
        {
            if (!control.IsActiveAndEnabled) continue;
            control.Select();
            // The window learns of it first, then the hints.
            for (var i = 0; i < 3; i++) game.Step(0);
            if (EventSystem.Current!.Selected == control.SceneObject) CheckHintsFor(control);
        }
    }

    void CheckHintsFor(Selectable selected)
    {
        var hints = HintsInView();
        var submits = selected is ISubmitHandler and not ISubmitInfo { SubmitHint.IsEmpty: true } && selected.IsInteractable();
        if (submits != hints.Contains(GlyphOf(CtlmapConsts.Action.UISubmit)))
            Note(selected, submits ? "doesn't say that it can be pressed" : "can't be pressed, but the hints say so");
        if (!IsExplained(selected)) Note(selected, "is selected and doesn't say what it is");
        foreach (var (owner, action) in Listeners(selected))
            if (GlyphOf(action.ActionId) is { } glyph && !hints.Contains(glyph))
                Note(owner, "has a hidden action:", $"{action.Description.Text}, {glyph.Name}");
    }

    /// <summary>By a word or a tooltip. A building's card brings all there is to know, a buoy's row its goods.</summary>
    static bool IsExplained(Selectable selected) => TooltipPanel.Provider is not null || IsPlain(selected) || selected is Slider
        || selected.Get<IBuildableToggle>().Exists() || selected.Get<MarkerOrderPanelEntry>().Exists()
        || selected.GetInParents<LetterBoard>().Exists()
        || selected.Transform.Parent!.SceneObject.GetAllInChildren<Label>().Exists(IsWords);

    static Sprite? GlyphOf(int action) =>
        Assets.Get<CtlmapGlyphProvider>("button_glyphs").TryGetActiveControllerActionNameAndIcon(out _, out var glyph, action)
            ? glyph
            : null;

    static List<Sprite?> HintsInView()
    {
        var sights = Sight.All();
        return [.. sights.Where((sight, i) => sight.Graphic.GetInParents<CtlmapActionInfoBarAction>().Exists()
                && sight is { IsInView: true, Graphic: Image } && !sights.Skip(i).Any(other => Covers(other, sight)))
            .Select(sight => ((Image)sight.Graphic).ShownSprite)];

        static bool Covers(Sight front, Sight back) => front.Graphic is Image { Style: not null }
            && front.Graphic.GetInParents<CtlmapActionInfoBar>() is null && front.Shown.Contains(back.Whole.Center);
    }

    /// <summary>What the window of that control does at a button.</summary>
    static IEnumerable<(Component Owner, CtlmapAction Action)> Listeners(Selectable control) =>
        from part in WindowOf(control).OrNull()?.GetAllInChildren<Component>() ?? []
        where part.IsActiveAndEnabled
        from type in Lineage(part.GetType())
        from field in type.GetFields(OwnFields)
        where typeof(CtlmapAction).IsAssignableFrom(field.FieldType)
        let action = (CtlmapAction?)field.GetValue(part)
        where action is { ActionId: >= 0 } && action.IsActive()
        select (part, action);

    static IEnumerable<Type> Lineage(Type type)
    {
        for (var at = type; at is { } && at != typeof(Component); at = at.BaseType) yield return at;
    }
}
