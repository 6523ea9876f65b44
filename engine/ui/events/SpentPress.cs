using System.Numerics;

namespace Keel;

/// <summary>
/// Keeps presses from what has only just come to lie under them. On a spent spot nobody hears another one, unless it meets what
/// lay there before, until the pointer has left it (a finger: has touched elsewhere) or half a second has passed without a press.
/// The gamepad's button that was pressed last rests likewise, whatever it would do now, and so does Enter.
/// </summary>
sealed class SpentPress
{
    const float Rest = 0.5f;

    /// <summary>Pixels on a display of usual density. A finger never comes down on quite the same spot.</summary>
    const float Reach = 12, FingerReach = 50;

    readonly List<PointerHit> _hits = [];
    Vector2 _pointer;
    Vector2? _spot;
    SceneObject? _lay;
    bool _hasTurned;
    DeviceEvent? _lastButton, _button;
    float _until;
    long? _finger;

    /// <param name="under">What has lain under the pointer until now.</param>
    /// <param name="hasTurned">It lies there still, but does something else.</param>
    public void Spend(PointerHit under, bool hasTurned)
    {
        // One press can change several things, one after the other.
        var isSpent = _spot is not null && Clock.UnscaledNow < _until;
        if (!isSpent) _lay = Pressed(under);
        _hasTurned = hasTurned || isSpent && _hasTurned;
        (_spot, _button, _until) = (_pointer, _lastButton, Clock.UnscaledNow + Rest);
    }

    /// <summary>Whether nobody is to hear of it.</summary>
    public bool Takes(DeviceEvent happened)
    {
        if (happened is TouchEvent touch && touch.Finger == _finger)
        {
            if (touch.Phase is TouchPhase.Ended or TouchPhase.Cancelled) _finger = null;
            return true;
        }
        Follow(happened);
        if (Clock.UnscaledNow >= _until || !CanBeSpent(happened)) return false;
        var isSpent = happened is MouseButtonEvent or TouchEvent ? _spot is not null && HasChanged() : happened == _button;
        if (!isSpent) return false;
        _until = Clock.UnscaledNow + Rest;
        _finger = (happened as TouchEvent)?.Finger;
        return true;
    }

    /// <summary>Directions and "cancel" are pressed again and again on purpose, and do no harm.</summary>
    static bool CanBeSpent(DeviceEvent happened) => happened switch
    {
        MouseButtonEvent mouse => mouse is { IsDown: true, Button: MouseButton.Left },
        TouchEvent touch => touch.Phase == TouchPhase.Began,
        PadButtonEvent pad => pad.Button is not PadButton.East and < PadButton.Up,
        KeyEvent key => key.Key is Key.Enter or Key.KeypadEnter,
        _ => false,
    };

    void Follow(DeviceEvent happened)
    {
        switch (happened)
        {
            case MouseMoved mouse:
                Point(mouse.Position, Reach);
                break;
            case MouseButtonEvent mouse:
                Point(mouse.Position, Reach);
                break;
            case TouchEvent touch:
                Point(touch.Position, FingerReach);
                break;
            case PadAxisEvent axis when MathF.Abs(axis.Value) > 0.5f:
                _button = null;
                break;
            case PadButtonEvent { IsDown: true } or KeyEvent { IsDown: true, IsRepeat: false }:
                _lastButton = happened;
                if (happened != _button) _button = null;
                break;
        }
    }

    void Point(Vector2 place, float reach)
    {
        _pointer = place;
        if (_spot is { } spot && Vector2.Distance(place, spot) > reach * Screen.Density) _spot = null;
    }

    bool HasChanged()
    {
        if (_hasTurned) return true;
        _hits.Clear();
        PointerPick.CollectUi(_pointer, _hits);
        return !ReferenceEquals(Pressed(_hits.FirstOrDefault()), _lay);
    }

    /// <summary>The button, or whatever else of the UI; none for all of the world.</summary>
    static SceneObject? Pressed(PointerHit hit) =>
        !hit.Canvas.Exists() ? null
        : EventSystem.FindListener<IPointerClickHandler>(hit.Object) is { IsAlive: true } button ? button
        : hit.Object;
}
