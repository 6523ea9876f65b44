using WrackleGame;

namespace Wrackle.Tests;

public sealed class DialogTests : GameTest
{
    readonly List<string> _heard = [];

    static PopUpDialog Dialog => PopUpDialog.Instance!;

    static DialogProperties Properties(string id) => Assets.Get<DialogProperties>(id);

    public DialogTests() => StartGame();

    /// <summary>The window that is up: its words in order.</summary>
    static string Shown() => string.Join(" | ", Dialog.GetAllInChildren<Label>().Select(label => label.PlainText));

    void Click(string text)
    {
        var label = Dialog.GetAllInChildren<Label>().Single(label => label.PlainText == text);
        var middle = label.Transform.ToWorld(new(label.RectTransform.Rect.Center, 0));
        Devices.Post(new MouseButtonEvent(MouseButton.Left, true, new(middle.X, middle.Y)));
        Devices.Post(new MouseButtonEvent(MouseButton.Left, false, new(middle.X, middle.Y)));
        Game.Step();
    }

    void Tap(Key key)
    {
        Devices.Post(new KeyEvent(key, true));
        Devices.Post(new KeyEvent(key, false));
        Game.Step();
    }

    void Answered(bool yes) => _heard.Add(yes ? "yes" : "no");

    [Fact]
    public void A_question_stops_time_and_escape_neither_closes_it_nor_opens_the_menu()
    {
        GameSpeedManager.SetGameSpeed(GameSpeed.Two, true);
        Assert.True(Dialog.TryOpenPopUpDialog(Properties("leave_to_desktop"), answered: Answered));
        Assert.False(Dialog.TryOpenPopUpDialog(Properties("leave_to_menu")));
        Game.Run(0.3f);
        Assert.Equal("Leave the game? | What happened since your last save will be lost. | LEAVE | STAY", Shown());
        Tap(Key.Escape);
        Assert.Equal((UIState.Paused, GameSpeed.Paused), (UIManager.State, GameSpeedManager.GameSpeed));
        Assert.False(PopUpDialog.CanPopup);
        Click("STAY");
        Assert.Equal(["no"], _heard);
        Assert.Equal((UIState.Normal, GameSpeed.Two, true), (UIManager.State, GameSpeedManager.GameSpeed, PopUpDialog.CanPopup));
    }
}
