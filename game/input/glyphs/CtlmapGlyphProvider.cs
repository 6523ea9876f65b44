using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Pictures for the keys and buttons of one kind of controller.</summary>
public abstract class CtlmapControllerGlyphs : Asset
{
    protected const string SPRITE_TAG_FORMAT = "<sprite name=\"{0}\">";

    public abstract bool Supports(InputController controller);

    /// <summary>The action's title and the picture of what works it.</summary>
    public abstract bool TryGetActionNameAndIcon(int actionId, [NotNullWhen(true)] out string? name,
        [NotNullWhen(true)] out Sprite? icon);

    /// <summary>Pictures, or names on a key's cap, of all that work these actions, to stand in a text.</summary>
    public abstract bool TryGetActionsParameterValue(IReadOnlyList<int> actionIds, [NotNullWhen(true)] out string? value);

    protected static string TitleOf(int actionId) => InputPlayer.First.ActionOf(actionId)?.Title.Text ?? "";

    protected static string Tag(Sprite sprite) => string.Format(SPRITE_TAG_FORMAT, sprite.Name);
}

/// <summary>
/// Finds the pictures for whatever the player holds: the first set that knows the controller answers, else the fallback.
/// </summary>
public sealed class CtlmapGlyphProvider : Asset
{
    [Authored] CtlmapControllerGlyphs[] _controllerGlyphs = [];
    [Authored] CtlmapControllerGlyphs? _fallbackControllerGlyphs;

    public bool TryGetActiveControllerActionNameAndIcon([NotNullWhen(true)] out string? name,
        [NotNullWhen(true)] out Sprite? icon, int actionId)
    {
        (name, icon) = (null, null);
        // A hint for a button that the player doesn't hold would mislead. A sentence needs some word in its place.
        return (ActiveGlyphs ?? _fallbackControllerGlyphs)?.TryGetActionNameAndIcon(actionId, out name, out icon) == true;
    }

    public bool TryGetActionsParameterValue(IReadOnlyList<int> actionIds, [NotNullWhen(true)] out string? value)
    {
        value = null;
        return ActiveGlyphs?.TryGetActionsParameterValue(actionIds, out value) == true
            || _fallbackControllerGlyphs?.TryGetActionsParameterValue(actionIds, out value) == true;
    }

    /// <summary>The picture of a gamepad's button, as it is on the one that was used last.</summary>
    public string GetGamepadButton(InputBinding binding) => _controllerGlyphs.OfType<CtlmapJoystickGlyphs>()
        .FirstOrDefault(glyphs => glyphs.Supports(InputPlayer.First.LastGamepad))?.TagOf(binding) ?? "";

    CtlmapControllerGlyphs? ActiveGlyphs =>
        WrackleInputManager.GetActiveController() is { } controller
            ? Array.Find(_controllerGlyphs, glyphs => glyphs.Supports(controller))
            : null;
}
