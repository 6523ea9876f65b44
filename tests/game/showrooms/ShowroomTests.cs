namespace Wrackle.Tests;

/// <summary>What any player may expect of a screen, tried on the scenes that show every control.</summary>
public sealed class ShowroomTests : IDisposable
{
    readonly Headless _game = new();

    public ShowroomTests()
    {
        Content.Load();
        CanvasPicture.Prepare();
    }

    public void Dispose() => _game.Dispose();

    void Open(string scene, int width, int height)
    {
        Screen.Set(new(width, height));
        Scenes.Load(scene);
        _game.Run(0.2f);
        CanvasPicture.Save($"{scene} {width}x{height}");
    }

    [Theory]
    [InlineData("Dialogs", 1280, 720)]
    [InlineData("Tooltips", 1280, 720)]
    [InlineData("Choices", 1280, 720)]
    [InlineData("Controls", 1024, 768)]
    [InlineData("Controls", 1280, 800)]
    [InlineData("Controls", 1920, 1080)]
    [InlineData("Options", 1280, 720)]
    [InlineData("Quantities", 1280, 720)]
    [InlineData("Sections", 1280, 720)]
    [InlineData("Ring", 1280, 720)]
    public void Every_control_is_on_the_screen_and_every_text_can_be_read(string scene, int width, int height)
    {
        Open(scene, width, height);
        var faults = ReadableScreen.Faults();
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_settings_can_be_made_without_a_mouse(bool withPad)
    {
        Open("Controls", 1280, 720);
        Devices.Post(new PadConnected(0, "Pad", GamepadModel.XboxOne));
        var settings = Selectable.All.First(control => ReadableScreen.PathOf(control).StartsWith("Canvas/Settings/Content"));
        settings.Select();
        Go(PadButton.Up, "Close");
        Go(PadButton.Down, "Value");

        Go(PadButton.South, "Item 1: Medium");
        CanvasPicture.Save($"Opened with {(withPad ? "pad" : "keys")}");
        Go(PadButton.Down, "Item 2: High");
        Go(PadButton.South, "Value");
        Assert.Equal(2, EventSystem.Current!.Selected!.Get<Dropdown>()!.Value);

        Go(PadButton.Down, "Value");
        var music = EventSystem.Current.Selected.Get<Slider>()!;
        Go(PadButton.Right, "Value");
        Assert.Equal(75, music.Value);
        Go(PadButton.Down, "Shadows");
        Go(PadButton.South, "Shadows");
        Assert.False(EventSystem.Current.Selected.Get<Toggle>()!.IsOn);
        Go(PadButton.Down, "Sound");
        Go(PadButton.Down, "Name");
        if (!withPad)
        {
            Devices.Post(new TextTyped("Marigold"));
            _game.Step();
            Devices.Post(new KeyEvent(Key.LeftShift, true));
            for (var i = 0; i < 4; i++) Go(PadButton.Left, "Name");
            CanvasPicture.Save("Typed");
            Devices.Post(new KeyEvent(Key.LeftShift, false));
            _game.Step();
            Assert.Equal("Marigold", EventSystem.Current.Selected.Get<InputField>()!.Text);
        }
        Go(withPad ? PadButton.Down : PadButton.Guide, "Notes");

        void Go(PadButton button, string selected)
        {
            foreach (var isDown in new[] { true, false })
                Devices.Post(withPad ? new PadButtonEvent(0, button, isDown) : new KeyEvent(KeyFor(button), isDown));
            _game.Step();
            Assert.Equal(selected, EventSystem.Current!.Selected.OrNull()?.Name);
        }

        static Key KeyFor(PadButton button) => button switch
        {
            PadButton.Up => Key.Up,
            PadButton.Down => Key.Down,
            PadButton.Left => Key.Left,
            PadButton.Right => Key.Right,
            PadButton.Guide => Key.Tab,
            _ => Key.Enter,
        };
    }
}
