using WrackleGame;

namespace Wrackle.Tests;

/// <summary>A new town gets its name before it can be saved.</summary>
public sealed class TownNamingTests : SaveScreenTest
{
    [Fact]
    public void A_town_is_named_once_by_a_name_that_is_free()
    {
        StartTown("Reef");
        StartGame();
        GameManager.UIManager!.DisplayPanel(PanelID.TownNamingPanel);
        Game.Run(0.3f);
        var (field, start) = (Scenes.FindFirst<InputField>()!, Shown<Button>("CastOff"));
        Assert.True(start.Interactable);
        foreach (var (name, fault) in new[] { ("reef", "Taken"), (" / ", "Unusable"), ("con", "Reserved"), ("New/ Reef.", null) })
        {
            field.Text = name;
            Assert.Equal(fault is null, start.Interactable);
            Assert.Equal(fault is null ? "" : Texts.Get("TownNaming_" + fault), Shown<Label>("Fault").Text);
        }
        Assert.Equal("New Reef", field.Text);
        start.Click();
        Pass();
        Assert.Equal("New Reef", Community.PlayerCommunity!.Name);
        Assert.Equal(["New Reef/New Reef.wv", "Reef/Reef.wv"], Files());
        Assert.Equal(UIState.Normal, UIManager.State);
    }

    [Fact]
    public void A_mouse_names_the_town_though_the_gamepads_pointer_is_out()
    {
        StartGame();
        Game.TakeGamepad();
        GameManager.UIManager!.DisplayPanel(PanelID.TownNamingPanel);
        Game.Tap(PadButton.Back, wait: 0.3f);
        Assert.True(WrackleInputManager.IsJoystickMouse);
        Game.Hold(Shown<Button>("CastOff"), 0.1f);
        Pass();
        Assert.True(Run.IsNamed);
    }

    [Fact]
    public void Enter_names_the_town_also_for_who_put_the_gamepad_away_to_type()
    {
        StartGame();
        Game.TakeGamepad();
        GameManager.UIManager!.DisplayPanel(PanelID.TownNamingPanel);
        Game.Run(0.3f);
        Scenes.FindFirst<InputField>()!.Text = "";
        Game.Type("Reef");
        Game.Tap(Key.Enter);
        Pass();
        Assert.Equal("Reef", Community.PlayerCommunity!.Name);
    }

    [Fact]
    public void The_keyboard_writes_the_towns_name_after_a_press_beside_the_field_or_a_refusal()
    {
        StartTown("Reef");
        StartGame();
        GameManager.UIManager!.DisplayPanel(PanelID.TownNamingPanel);
        Game.Run(0.3f);
        var field = Scenes.FindFirst<InputField>()!;
        Game.Type("Reef");
        Game.Click(Shown<Button>("CastOff"));
        Game.Type("er");
        Devices.Post(new MouseMoved(new(3, 300), Vector2.One));
        Game.Step();
        Devices.Post(new MouseButtonEvent(MouseButton.Left, true, new(3, 300)));
        Devices.Post(new MouseButtonEvent(MouseButton.Left, false, new(3, 300)));
        Game.Step();
        Game.Type("s");
        Assert.Equal(("Reefers", ""), (field.Text, Shown<Label>("Fault").Text));

        field.Text = "Reef";
        Game.Tap(Key.Enter);
        Game.Step();
        Game.Type("Atoll");
        Assert.Equal("Atoll", field.Text);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Escape_leaves_the_window_as_it_is_for_a_town_needs_a_name(bool isOnButton)
    {
        StartGame();
        GameManager.UIManager!.DisplayPanel(PanelID.TownNamingPanel);
        Game.Run(0.3f);
        Game.Type("Ree");
        if (isOnButton) Shown<Button>("Dice").Select();
        Game.Tap(Key.Escape);
        Game.Run(0.3f);
        Assert.Equal(("Ree", false), (Scenes.FindFirst<InputField>()!.Text, Run.IsNamed));
        Assert.False(GameManager.UIManager.IsPanelOpen(PanelID.GameMenu));
        if (!isOnButton) Game.Type("f");
        Game.Click(Shown<Button>("CastOff"));
        Pass();
        Assert.Equal(isOnButton ? "Ree" : "Reef", Community.PlayerCommunity!.Name);
    }
}
