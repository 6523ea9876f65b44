/*
 * Checks how EventSystem.SpendPress makes the system swallow repeated presses, so that a player
 * who hammers a button does not set off whatever has just appeared beneath it. IsHeard is the
 * probe: it sends one press and release and tells whether the press was still among Devices.Events
 * after its step. The tests call SpendPress between probes and then vary what may lift the block:
 * a pause, other input, a button that stayed, or the cancel button.
 */
namespace Wrackle.Tests;

public sealed class SpentPressTests : IDisposable
{
    static readonly Vector2 Spot = new(100, 100);

    readonly UiScene _ui = new();

    /// <summary>What is pressed again and again, and what the player does when he means something else.</summary>
    public static TheoryData<DeviceEvent, DeviceEvent, DeviceEvent> Presses => new()
    {
        {
            new MouseButtonEvent(MouseButton.Left, true, Spot), new MouseButtonEvent(MouseButton.Left, false, Spot),
            new MouseMoved(new(130, 100), default)
        },
        {
            new TouchEvent(1, TouchPhase.Began, Spot), new TouchEvent(1, TouchPhase.Ended, Spot),
            new TouchEvent(2, TouchPhase.Began, new(300, 100))
        },
        {
            new PadButtonEvent(0, PadButton.South, true), new PadButtonEvent(0, PadButton.South, false),
            new PadButtonEvent(0, PadButton.Down, true)
        },
        { new KeyEvent(Key.Enter, true), new KeyEvent(Key.Enter, false), new KeyEvent(Key.Down, true) },
    };

    public void Dispose() => _ui.Dispose();

    bool IsHeard(DeviceEvent down, DeviceEvent up)
    {
        Devices.Post(down);
        _ui.Step();
        // Has to be read before the release takes its own step, because the question is what was
        // left of this step's events. The release then lasts 0.2 seconds, which sets the pace of
        // repeated presses.
        var isHeard = Devices.Events.Contains(down);
        Devices.Post(up);
        _ui.Step(0.2f);
        return isHeard;
    }

    [Theory]
    [MemberData(nameof(Presses))]
    public void What_comes_up_under_a_press_hears_none_until_the_player_pauses_or_turns_to_something_else(
        DeviceEvent down, DeviceEvent up, DeviceEvent elsewhere)
    {
        Assert.True(IsHeard(down, up));
        EventSystem.SpendPress();
        var window = _ui.AddControl<Button>(new(0, 0, 200, 200));
        // Five rounds last more than a second in all and still none gets through, so time counts
        // from the latest press and not from SpendPress. The two quarter seconds after them are
        // pause enough.
        for (var presses = 0; presses < 5; presses++) Assert.False(IsHeard(down, up));
        _ui.Step(0.25f);
        _ui.Step(0.25f);
        Assert.True(IsHeard(down, up));

        EventSystem.SpendPress();
        window.SceneObject.SetActive(false);
        Assert.False(IsHeard(down, up));
        // Posted without a step of its own, so it is handled just before the next press and frees
        // it at once, with no pause.
        Devices.Post(elsewhere);
        Assert.True(IsHeard(down, up));
    }

    [Fact]
    public void A_button_that_stays_is_pressed_as_fast_as_the_player_likes_unless_it_now_does_something_else()
    {
        // The handler spends the press on every click, but the button itself stays, so the next
        // quick press still counts. Only hasTurned makes the same button refuse.
        _ui.AddControl<Button>(new(0, 0, 200, 200)).Clicked.Add(() => EventSystem.SpendPress());
        var down = new MouseButtonEvent(MouseButton.Left, true, Spot);
        var up = down with { IsDown = false };
        Assert.True(IsHeard(down, up) && IsHeard(down, up));
        EventSystem.SpendPress(hasTurned: true);
        Assert.False(IsHeard(down, up));
    }

    [Fact]
    public void Whoever_goes_on_cancelling_closes_one_thing_after_the_other()
    {
        var (down, up) = (new PadButtonEvent(0, PadButton.East, true), new PadButtonEvent(0, PadButton.East, false));
        Assert.True(IsHeard(down, up));
        EventSystem.SpendPress();
        // The same call would silence the South button, but East gets through at once.
        Assert.True(IsHeard(down, up));
    }
}
