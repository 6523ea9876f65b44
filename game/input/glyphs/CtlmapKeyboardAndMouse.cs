/*
 * Shows actions by their mouse or keyboard bindings, as sprite tags for mouse buttons and as key
 * caps for the rest. Each action is shown by one binding, with the mouse asked before the
 * keyboard. Find decides whether a sprite fits, and NameOnCap stands in where a mouse binding has
 * none.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Mouse buttons have pictures; keys are shown by what is printed on them.</summary>
public sealed class CtlmapKeyboardAndMouse : CtlmapControllerGlyphs
{
    public sealed class MouseGlyph
    {
        [Authored] Sprite _glyph = null!;
        [Authored] MouseElement[] _elementIds = [];

        public Sprite Glyph => _glyph;

        /// <summary>The buttons that this one picture shows together.</summary>
        public IReadOnlyList<MouseElement> ElementIds => _elementIds;
    }

    [Authored] MouseGlyph[] _mouseGlyphs = [];

    public override bool Supports(InputController controller) => controller.Kind != DeviceKind.Gamepad;

    public override bool TryGetActionNameAndIcon(int actionId, [NotNullWhen(true)] out string? name,
        [NotNullWhen(true)] out Sprite? icon)
    {
        // An action that only a key works gets its title but no icon, so the result is false.
        name = TitleOf(actionId);
        icon = InputPlayer.First.FirstBinding(actionId, DeviceKind.Mouse) is { } binding ? Find([binding]) : null;
        return icon is not null;
    }

    /// <summary>First what the mouse does, in one picture if there is one, then the keys.</summary>
    public override bool TryGetActionsParameterValue(IReadOnlyList<int> actionIds, [NotNullWhen(true)] out string? value)
    {
        List<InputBinding> mouse = [], keys = [];
        foreach (var id in actionIds)
        {
            if (InputPlayer.First.FirstBinding(id, DeviceKind.Mouse) is { } button) mouse.Add(button);
            else if (InputPlayer.First.FirstBinding(id, DeviceKind.Keyboard) is { } key) keys.Add(key);
        }
        // One picture for all mouse bindings is tried first, say left and right together. If none
        // fits, each binding is shown on its own.
        value = (mouse.Count > 1 && Find(mouse) is { } together
            ? Tag(together)
            : string.Concat(mouse.Select(binding => Find([binding]) is { } glyph ? Tag(glyph) : NameOnCap(binding))))
            + string.Join(' ', keys.Select(NameOnCap));
        return value.Length > 0;
    }

    static string NameOnCap(InputBinding binding) => LinguoLanguageData.OnCap(LinguoLanguageData.GetBindingName(binding));

    /// <summary>
    /// The counts must agree too, or a picture of two buttons would also be found for one of them
    /// alone.
    /// </summary>
    Sprite? Find(IReadOnlyList<InputBinding> bindings) => Array.Find(_mouseGlyphs, glyph =>
        glyph.ElementIds.Count == bindings.Count
            && bindings.All(binding => glyph.ElementIds.Contains((MouseElement)binding.Element.Id)))?.Glyph;
}
