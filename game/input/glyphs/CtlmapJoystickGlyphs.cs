/*
 * Turns a player's gamepad bindings into sprites or sprite tags for one gamepad model. A binding
 * is first looked up among the sticks and only then among the buttons, and whatever this set lacks
 * is sought in _like. A stick's picture depends on which of its ways are meant, so its ways are
 * gathered as flags before CtlmapJoystickStick picks the sprite.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The buttons and sticks of one model of gamepad.</summary>
public sealed class CtlmapJoystickGlyphs : CtlmapControllerGlyphs
{
    public sealed class ElementSprite
    {
        [Authored] PadElement _element;
        [Authored] Sprite _sprite = null!;

        public PadElement Element => _element;
        public Sprite Sprite => _sprite;
    }

    /// <summary>
    /// Only an exact match of the model counts in Supports. The set in _like lends pictures but
    /// isn't asked there.
    /// </summary>
    [Authored] GamepadModel _model;
    /// <summary>Has whatever isn't named here.</summary>
    [Authored] CtlmapJoystickGlyphs? _like;
    [Authored] CtlmapJoystickStick[] _sticks = [];
    [Authored] ElementSprite[] _buttons = [];

    public override bool Supports(InputController controller) =>
        controller.Kind == DeviceKind.Gamepad && controller.Model == _model;

    /// <summary>The picture of a button, or of a stick's way, to stand in a text.</summary>
    public string TagOf(InputBinding binding) => SpriteOf(binding) is { } sprite ? Tag(sprite) : "";

    public override bool TryGetActionNameAndIcon(int actionId, [NotNullWhen(true)] out string? name,
        [NotNullWhen(true)] out Sprite? icon)
    {
        (name, icon) = (null, null);
        // Without a gamepad binding both results stay null. With one, the name is filled in even
        // if no sprite is found, so callers must go by the returned value.
        if (InputPlayer.First.FirstBinding(actionId, DeviceKind.Gamepad) is not { } binding) return false;
        icon = SpriteOf(binding);
        name = TitleOf(actionId);
        return icon is not null;
    }

    public override bool TryGetActionsParameterValue(IReadOnlyList<int> actionIds, [NotNullWhen(true)] out string? value)
    {
        var parts = new List<(InputBinding Binding, CtlmapJoystickStick? Stick)>();
        // Collects the ways of each stick over all actions. Actions on LeftX negative (1) and
        // LeftX positive (2) add up to 3, which gives one _axisX picture instead of two arrows.
        var pushes = new Dictionary<CtlmapJoystickStick, CtlmapJoystickStick.Actions>();
        foreach (var id in actionIds)
        {
            if (InputPlayer.First.FirstBinding(id, DeviceKind.Gamepad) is not { } binding) continue;
            var stick = FindStick(binding);
            // A stick stands once, at the place of its first way, and shows all of them.
            if (stick is null || pushes.TryAdd(stick, CtlmapJoystickStick.Actions.None)) parts.Add((binding, stick));
            if (stick is not null) pushes[stick] |= CtlmapJoystickStick.ActionsOf(binding);
        }
        // Runs after the loop because a stick's picture is known only once all its ways are in.
        // Actions without a gamepad binding add nothing, and an empty text returns false, so that
        // the caller can turn to other glyphs.
        value = string.Concat(parts.Select(part =>
            part.Stick is { } stick ? Tag(stick.SpriteOf(pushes[stick])) : TagOf(part.Binding)));
        return value.Length > 0;
    }

    Sprite? SpriteOf(InputBinding binding) => FindStick(binding) is { } stick
        ? stick.SpriteOf(CtlmapJoystickStick.ActionsOf(binding))
        : ButtonOf(binding);

    Sprite? ButtonOf(InputBinding binding) =>
        Array.Find(_buttons, button => (byte)button.Element == binding.Element.Id)?.Sprite ?? _like?.ButtonOf(binding);

    /// <summary>
    /// The search climbs through _like until a set has none, so the chain must not lead back to
    /// itself.
    /// </summary>
    CtlmapJoystickStick? FindStick(InputBinding binding) =>
        Array.Find(_sticks, stick => stick.Has(binding)) ?? _like?.FindStick(binding);
}

/// <summary>One stick: which of its ways are meant decides the picture.</summary>
public sealed class CtlmapJoystickStick : Asset
{
    /// <summary>
    /// The vertical values are the horizontal ones shifted left by two bits, and ActionsOf relies
    /// on that.
    /// </summary>
    [Flags]
    public enum Actions { None = 0, AxisXNegative = 1, AxisXPositive = 2, AxisYNegative = 4, AxisYPositive = 8 }

    [Authored] PadElement _identifierX = PadElement.LeftX;
    [Authored] PadElement _identifierY = PadElement.LeftY;
    [Authored] Sprite _axisXNegative = null!, _axisXPositive = null!, _axisYNegative = null!, _axisYPositive = null!;
    [Authored] Sprite _axisX = null!, _axisY = null!, _all = null!;

    public bool Has(InputBinding binding) => binding.Element.Id == (byte)_identifierX || binding.Element.Id == (byte)_identifierY;

    public static Actions ActionsOf(InputBinding binding)
    {
        var ways = binding.Range switch
        {
            AxisRange.Positive => Actions.AxisXPositive,
            AxisRange.Negative => Actions.AxisXNegative,
            _ => Actions.AxisXNegative | Actions.AxisXPositive,
        };
        var isUpright = (PadElement)binding.Element.Id is PadElement.LeftY or PadElement.RightY;
        // Negative 1 becomes 4, positive 2 becomes 8, and a full axis 3 becomes 12.
        return isUpright ? (Actions)((int)ways << 2) : ways;
    }

    /// <summary>
    /// Ways on both axes, such as 1 | 4 = 5, match no single case and get _all, as None does.
    /// </summary>
    public Sprite SpriteOf(Actions actions) => actions switch
    {
        Actions.AxisXNegative => _axisXNegative,
        Actions.AxisXPositive => _axisXPositive,
        Actions.AxisXNegative | Actions.AxisXPositive => _axisX,
        Actions.AxisYNegative => _axisYNegative,
        Actions.AxisYPositive => _axisYPositive,
        Actions.AxisYNegative | Actions.AxisYPositive => _axisY,
        _ => _all,
    };
}
