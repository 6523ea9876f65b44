/*
 * Flies and orbits with the recording camera and checks who has the screen at each moment.
 * Camera.Main tells which camera is in charge, the recording one or the player's, and each way out
 * must give it back to the player's. The constructor opens the Camera section for each test, and
 * Hold keeps a key down for a stretch of game time.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class RecordingCameraTests : IDisposable
{
    readonly Town _town = Town.Start(drifters: 0);
    readonly DevPanel _panel;

    public RecordingCameraTests() => _panel = new(_town, "Camera");

    static RecordingCameraController Recorder => Scenes.FindFirst<RecordingCameraController>()!;

    public void Dispose() => _town.Dispose();

    void Hold(Key key, float seconds)
    {
        Devices.Post(new KeyEvent(key, true));
        _town.Run(seconds);
        Devices.Post(new KeyEvent(key, false));
        // Lets the release arrive, or the key would still count as held in what follows.
        _town.Game.Step();
    }

    [Fact]
    public void It_flies_by_its_keys_while_the_players_camera_rests_but_not_behind_the_menu()
    {
        _panel.Use("Film");
        var (view, start, rig) = (Recorder.Transform, Recorder.Transform.Position, CameraController.Instance!.Transform.Position);
        Hold(Key.W, 1);
        // One second of flight covers about 50 units, measured along the view so that sideways
        // drift doesn't count.
        Assert.Equal(50, Vector3.Dot(view.Position - start, view.Forward), 3f);
        Assert.Equal(rig, CameraController.Instance.Transform.Position);
        Hold(Key.Right, 1);
        Assert.Equal(260, view.Rotation.Euler().Y, 3f);
        // Turning sideways must leave the tilt as it was.
        Assert.Equal(25, view.Rotation.Euler().X, 0.1f);

        Hold(Key.Keypad2, 0.2f);
        Assert.False(GameManager.UIManager!.IsUIEnabled);
        _town.Game.Tap(Key.Keypad7);
        Assert.Equal(2, Recorder.CurrentCameraSave);
        _town.Game.Tap(Key.Keypad9);
        // The flight and the turn have moved the camera away, so only a recall can bring it back
        // exactly to its start.
        Assert.Equal(start, view.Position);

        GameManager.UIManager.PauseGame(UIState.Paused);
        Hold(Key.W, 0.5f);
        Assert.Equal(start, view.Position);
    }

    [Fact]
    public void Deselecting_ends_the_orbit_also_while_the_panel_is_closed()
    {
        Selector.Select(_town.Heart.GetInChildren<SelectionLink>()!);
        _town.Game.Step();
        _panel.Use("Orbit");
        // With the window inactive, the end of the orbit can't depend on the panel being shown.
        DevPanel.Window.SetActive(false);
        Assert.Same(Recorder.Camera, Camera.Main);

        Selector.DeselectAll();
        _town.Game.Step();
        Assert.Same(CameraController.Instance!.Camera, Camera.Main);
        Assert.True(GameManager.UIManager!.IsUIEnabled);
    }

    [Fact]
    public void The_chart_takes_the_screen_back()
    {
        _panel.Use("Film");
        _town.OpenChart();
        // While the chart is open, neither camera may draw.
        Assert.False(Recorder.Camera.Enabled || CameraController.Instance!.Camera!.Enabled);
        _town.CloseChart();
        Assert.Same(CameraController.Instance!.Camera, Camera.Main);
    }
}
