/*
 * Gives the label beside it the style and minimum size authored for the current language, when
 * enabled and at each language change. Without a label the component destroys itself before it
 * subscribes.
 */
namespace WrackleGame;

/// <summary>Some languages need larger or smaller letters on this label.</summary>
public sealed class LocalizeFontSize : Component
{
    public sealed class Override
    {
        [Authored] internal string LanguageCode = "";
        [Authored] internal TextStyle Style = null!;
        [Authored] internal float MinSize;
    }

    [Authored] Override[] _overrides = [];

    protected override void OnEnabled()
    {
        if (!TryGet<Label>(out _))
        {
            Log.Warning("LocalizeFontSize could not be initialized (missing Text or GlyphworkUGUI?)! Destroying it.", this);
            Destroy();
            return;
        }
        // The event only tells of later changes, so the current language is applied by hand right
        // after.
        Texts.LanguageChanged.Value.Add(ApplyOverride);
        ApplyOverride();
    }

    protected override void OnDisabled() => Texts.LanguageChanged.Value.Remove(ApplyOverride);

    /// <summary>A language without one keeps the sizes last set.</summary>
    public void ApplyOverride()
    {
        // If several entries carry the same language code, the last one wins.
        if (Array.FindLast(_overrides, candidate => candidate.LanguageCode == Texts.Language.Code) is not { } found) return;
        var label = Get<Label>()!;
        label.Style = found.Style;
        label.MinSize = found.MinSize;
    }
}
