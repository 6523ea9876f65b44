using WrackleGame;

namespace Wrackle.Tests;

public sealed class SettingsScreenTests : GameTest
{
    static T Find<T>(string row) where T : Component =>
        Scenes.FindAll<T>().First(found => found.Name == row || found.Transform.Parent!.SceneObject.Name == row);

    static Settings Kept => Settings.Instance!;

    string File => System.IO.File.ReadAllText(Path.Combine(App.DataFolder, Settings.FILENAME));

    void OpenSettings(string page)
    {
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Find<Button>("Settings").Click();
        Game.Step(2);
        Turn(page);
    }

    void Turn(string page)
    {
        Find<TabGroupButton>(page).Click();
        Game.Step();
    }

    void Answer(string button)
    {
        Game.Step();
        Find<Button>(button).Click();
        Game.Step();
    }

    [Fact]
    public void What_is_set_is_heard_at_once_and_written_when_the_slider_is_let_go()
    {
        OpenSettings("Audio");
        var music = Find<Slider>("Music");
        var middle = music.Transform.ToWorld(new(music.RectTransform.Rect.Center, 0));
        Devices.Post(new MouseButtonEvent(MouseButton.Left, true, new(middle.X, middle.Y)));
        Game.Step();
        Assert.Equal(0.5f, Sounds.Bus(SoundBusKind.Music).Volume, 0.02f);
        Assert.Contains("\"MusicVolume\":0.8", File);
        Devices.Post(new MouseButtonEvent(MouseButton.Left, false, new(middle.X, middle.Y)));
        Game.Step();
        Assert.Contains("\"MusicVolume\":0.5", File);
    }

    [Fact]
    public void Who_changes_what_can_not_be_written_is_told_once()
    {
        OpenSettings("Gameplay");
        System.IO.File.Delete(Path.Combine(App.DataFolder, Settings.FILENAME));
        Directory.CreateDirectory(Path.Combine(App.DataFolder, Settings.FILENAME, "in the way"));
        Find<Toggle>("InvertZoom").IsOn = true;
        Game.Step(2);
        Assert.Contains(Texts.Get("Dialog_SettingsFailed"), Scenes.FindAll<Label>().Select(label => label.Text));
        Answer("Ok");
        Find<Toggle>("InvertZoom").IsOn = false;
        Game.Step(2);
        Assert.True(PopUpDialog.CanPopup);
        TakeLog();
    }

    [Fact]
    public void Only_a_yes_brings_the_defaults_back()
    {
        OpenSettings("Gameplay");
        Find<Slider>("Autosaves").Value = 12;
        Find<Toggle>("InvertZoom").IsOn = true;
        Answer("Reset");
        Answer("Cancel");
        Assert.Equal((12, true), (Kept.GameplayPlayerData.AutosaveLimit, Kept.GameplayPlayerData.InvertScrolling));
        Answer("Reset");
        Answer("Ok");
        Assert.Equal((5, false), (Kept.GameplayPlayerData.AutosaveLimit, Kept.GameplayPlayerData.InvertScrolling));
        Assert.Equal((5, false), (Find<Slider>("Autosaves").Value, Find<Toggle>("InvertZoom").IsOn));
        Assert.Contains("\"AutosaveLimit\":5", File);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_window_that_nobody_confirms_comes_back_as_it_was(bool confirms)
    {
        OpenSettings("Video");
        var before = Display.Window;
        Game.Tap(Key.Down);
        Find<Dropdown>("Mode").Value = (int)WindowMode.FullScreen;
        Assert.Equal((WindowMode.FullScreen, Display.Native), (Display.Mode, Display.Resolution));
        if (confirms) Answer("Ok");
        else Game.Run(15.5f);
        var expected = confirms ? Display.Window : before;
        Assert.Equal(expected, Display.Window);
        Assert.Equal((int)expected.Mode, Find<Dropdown>("Mode").Value);
        Game.Step(3);
        Assert.True(EventSystem.Current!.Selected!.Transform.IsChildOf(Find<MasterSettingsWindow>("Settings").Transform));

        Display.Window = default;
        WrackleGraphics.LoadWindow();
        Assert.Equal(expected.Mode, Display.Mode);
    }

    [Fact]
    public void A_full_screen_on_a_dense_monitor_becomes_a_window_that_the_desktop_has_room_for()
    {
        DisplayMode native = new(2880, 1800, 60);
        Display.Offer(["Dense"], [native, new(2560, 1600, 60), new(1440, 900, 60)], new(1440, 900, 60), native);
        Display.Window = new(WindowMode.FullScreen, native, 0);
        OpenSettings("Video");
        Find<Dropdown>("Mode").Value = (int)WindowMode.Windowed;
        Assert.Equal((1280, 800), (Display.Resolution.Width, Display.Resolution.Height));
    }

    [Theory]
    [InlineData(WindowMode.Windowed, 1000, 1)]
    [InlineData(WindowMode.FullScreen, 1920, 0)]
    public void A_window_opens_where_and_as_large_as_it_was_left_and_a_full_screen_as_it_was_chosen(
        WindowMode chosen, int width, int monitor)
    {
        Display.Window = new(chosen, new(1920, 1080, 60), 0);
        WrackleGraphics.Save();
        Display.Window = new(WindowMode.Windowed, new(1000, 640, 60), 1);
        WrackleGraphics.KeepSize();
        Display.Window = default;
        WrackleGraphics.LoadWindow();
        Assert.Equal((chosen, width, monitor), (Display.Mode, Display.Resolution.Width, Display.Monitor));
    }

    [Fact]
    public void A_maximised_window_is_maximised_again_and_keeps_the_size_that_it_has_otherwise()
    {
        Display.Window = new(WindowMode.Windowed, new(1920, 1010, 60), 0, RestoredSize: new(1000, 640, 60));
        WrackleGraphics.KeepSize();
        Display.Window = default;
        WrackleGraphics.LoadWindow();
        Assert.Equal((1000, 1000), (Display.Resolution.Width, Display.RestoredSize?.Width));
    }

    [Fact]
    public void A_maximised_window_for_which_no_other_size_is_confirmed_is_maximised_again()
    {
        OpenSettings("Video");
        var before = Display.Window = new(WindowMode.Windowed, new(1920, 1010, 60), 0, RestoredSize: new(1000, 640, 60));
        Find<Dropdown>("Resolution").Value = 2;
        Assert.Null(Display.RestoredSize);
        Answer("Cancel");
        Assert.Equal(before, Display.Window);
    }

    [Fact]
    public void The_page_shows_the_size_to_which_the_window_is_pulled_meanwhile()
    {
        OpenSettings("Video");
        var resolution = Find<Dropdown>("Resolution");
        resolution.Open();
        Display.Window = Display.Window with { Resolution = new(1000, 640, 60) };
        Assert.Equal(("1000 x 640", false), (resolution.Caption!.Text, resolution.IsExpanded));
    }

    [Fact]
    public void A_resolution_has_no_rate_where_the_screen_tells_none()
    {
        Display.Offer(["Display"], [new(1920, 1080, 60), new(1280, 720, 0)], new(1920, 1080, 60), new(1920, 1080, 60));
        Display.Window = new(WindowMode.FullScreen, new(1280, 720, 0), 0);
        OpenSettings("Video");
        var resolution = Find<Dropdown>("Resolution");
        Assert.Equal("1280 x 720", resolution.Caption!.Text);
        resolution.Value = 0;
        Assert.Equal("1920 x 1080, 60 Hz", resolution.Caption!.Text);
    }

    [Fact]
    public void The_picture_is_as_chosen_after_a_restart()
    {
        OpenSettings("Video");
        Find<Dropdown>("Quality").Value = (int)Quality.Medium;
        Find<Dropdown>("FrameRate").Value = 0;
        Find<Slider>("RenderScale").Value = 75;
        Game.Step();
        Assert.Equal((Quality.Medium, 30, 0.75f), (Display.Quality, Display.FrameCap, Display.RenderScale));
        WrackleGraphics.ResetPicture();
        WrackleGraphics.LoadPicture();
        Assert.Equal((Quality.Medium, 30, 0.75f), (Display.Quality, Display.FrameCap, Display.RenderScale));
    }

    [Fact]
    public void Cancel_closes_an_open_list_then_the_window_then_the_menu()
    {
        StartGame();
        GameManager.UIManager!.OpenGameMenu();
        Game.Run(0.3f);
        Find<Button>("Settings").Click();
        Game.Step(3);
        var mode = Find<Dropdown>("Mode");
        mode.Open();
        string Open() =>
            $"{mode.IsExpanded} {Scenes.FindAll<MasterSettingsWindow>().Count} "
                + $"{GameManager.UIManager!.IsPanelOpen(PanelID.GameMenu)}";
        var seen = new List<string> { Open() };
        for (var i = 0; i < 3; i++)
        {
            Game.Tap(Key.Escape);
            Game.Run(0.3f);
            seen.Add(Open());
        }
        Assert.Equal(["True 1 True", "False 1 True", "False 0 True", "False 0 False"], seen);
    }

    [Fact]
    public void A_key_that_is_taken_changes_hands_only_after_a_yes()
    {
        OpenSettings("Input");
        Button KeyOf(string action) =>
            Scenes.FindAll<InputBindingRow>().First(row => row.GetInChildren<Label>()!.Text == Texts.Get(action))
                .GetInChildren<Button>()!;
        string Shown(string action) => KeyOf(action).GetInChildren<Label>()!.Text;
        var before = Shown("Input_Open_Map");
        void Choose(Key key)
        {
            KeyOf("Input_Open_Map").Click();
            Game.Step();
            Game.Tap(key);
            Game.Step();
        }
        Choose(Key.Escape);
        Assert.Equal(before, Shown("Input_Open_Map"));
        Choose(Key.F7);
        Assert.Equal("F7", Shown("Input_Open_Map"));

        var building = Shown("Input_Open_Build_Menu");
        Choose(InputPlayer.First.FirstBinding(CtlmapConsts.Action.Open_Build_Menu, DeviceKind.Keyboard)!.Value.Element.Key);
        Answer("Cancel");
        Assert.Equal(("F7", building), (Shown("Input_Open_Map"), Shown("Input_Open_Build_Menu")));
    }

    [Theory]
    [InlineData("Input_Rotate_Left", PadButton.RightShoulder, "Pause")]
    [InlineData("Input_Rotate_Left", PadButton.North, "Sea chart")]
    [InlineData("Input_Map_Camera_Left", PadButton.RightShoulder, "Pause")]
    [InlineData("Input_Architect_Store_Buildable", PadButton.North, "Sea chart")]
    [InlineData("Input_Map_Camera_Left", PadButton.Left, "Decorate; on the chart: game speed")]
    [InlineData("Input_Map_Camera_Left", PadButton.LeftShoulder, null)]
    [InlineData("Remap_Decoration_Variation", PadButton.RightShoulder, null)]
    public void A_gamepads_button_with_a_fixed_task_takes_no_second_one_beside_it(string action, PadButton button, string? task)
    {
        OpenSettings("Input");
        var field = Scenes.FindAll<InputBindingRow>().First(row => row.GetInChildren<Label>()!.Text == Texts.Get(action)).Gamepad;
        string Shown() => field.GetInChildren<Label>()!.Text;
        var before = Shown();
        field.Click();
        Game.Step();
        Devices.Post(new PadButtonEvent(0, button, true));
        Game.Step(2);
        var isRefused = Scenes.FindAll<Label>().Exists(label => label.PlainText.Contains($"always does this: {task}."));
        Assert.Equal(task is not null, isRefused);
        if (isRefused) Answer("Ok");
        Assert.Equal(isRefused, before == Shown() && PopUpDialog.CanPopup);
    }

    [Theory]
    [InlineData("Input_Pause_Speed", "pad_r1")]
    [InlineData("Input_Open_Map", "pad_4")]
    [InlineData("Input_Open_Inventory", "pad_3")]
    [InlineData("Input_Open_Build_Menu", "pad_cross_down")]
    public void Buttons_of_a_gamepad_that_cannot_be_changed_are_shown_all_the_same(string action, string button)
    {
        OpenSettings("Input");
        var shown = Scenes.FindAll<InputBindingRow>().First(row => row.GetInChildren<Label>()!.Text == Texts.Get(action))
            .GetAllInChildren<Button>()[^1];
        Assert.Contains($"\"{button}\"", shown.GetInChildren<Label>()!.Text);
        Assert.False(shown.Interactable);
    }

    [Fact]
    public void The_wheel_turns_the_list_wherever_the_pointer_is_on_it()
    {
        OpenSettings("Input");
        var list = Scenes.FindFirst<InputBindingRow>()!.GetInParents<ScrollView>()!;
        var middle = list.Transform.ToWorld(new(list.RectTransform.Rect.Center, 0));
        var places = new HashSet<float>();
        for (var i = 0; i < 8; i++)
        {
            Devices.Post(new MouseWheel(new(0, -1), new(middle.X, middle.Y)));
            Game.Step();
            places.Add(list.NormalizedPosition.Y);
        }
        Assert.Equal(8, places.Count);
    }

    [Fact]
    public void A_gamepad_whose_stick_never_rests_is_put_out_of_use_with_the_mouse()
    {
        OpenSettings("Gameplay");
        var option = Find<Toggle>("MouseAndKeyboard");
        Game.TakeGamepad();
        Assert.False(option.Interactable, "it couldn't take it back");

        Devices.Post(new MouseMoved(Hands.MiddleOf(option), Vector2.One));
        Drift();
        Devices.Post(new MouseButtonEvent(MouseButton.Left, true, Mouse.Position));
        Drift();
        Devices.Post(new MouseButtonEvent(MouseButton.Left, false, Mouse.Position));
        Drift();
        Assert.Equal((true, false), (option.IsOn, WrackleInputManager.IsJoystick));

        void Drift()
        {
            for (var frame = 0; frame < 4; frame++)
            {
                Devices.Post(new PadAxisEvent(0, PadAxis.LeftX, 0.4f + frame * 0.01f));
                Game.Step();
            }
        }
    }
}
