/*
 * Opens pop-up dialogs in a started game, answers them by mouse, key, gamepad or the platform's
 * keyboard, and checks the answer, the words shown and what becomes of the UI state and the game
 * speed. The dialogs' listeners write into _heard, and Heard reads and empties it, so each check
 * sees only what came since the last one. The dialogs share the one PopUpDialog.Instance, so one
 * has to be answered or closed before the next can be opened directly; PopUpDialog.CanPopup tells
 * when that is so.
 */
using System.Reflection;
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

    /// <summary>
    /// The delegate's type picks the overload: questions report a bool, prompts for text report the
    /// text and a bool.
    /// </summary>
    void Answered(bool yes) => _heard.Add(yes ? "yes" : "no");

    /// <summary>
    /// A text that came with a no is dropped, so an assert on "no" doesn't depend on what had been
    /// typed.
    /// </summary>
    void Answered(string text, bool yes) => _heard.Add(yes ? text : "no");

    string Heard()
    {
        var heard = string.Join(" ", _heard);
        _heard.Clear();
        return heard;
    }

    [Fact]
    public void A_question_stops_time_and_escape_says_no_and_opens_no_menu()
    {
        GameSpeedManager.SetGameSpeed(GameSpeed.Two, true);
        Assert.True(Dialog.TryOpenPopUpDialog(Properties("external_link"), answered: Answered));
        Assert.False(Dialog.TryOpenPopUpDialog(Properties("external_link"), answered: Answered));
        Game.Run(0.3f);
        Assert.Equal("Open your browser? | This page lies outside the game. | Open | Cancel", Shown());
        Assert.Equal((UIState.Paused, GameSpeed.Paused), (UIManager.State, GameSpeedManager.GameSpeed));
        Game.Run(1);
        Game.Tap(Key.Escape);
        Game.Step();
        // A single no shows that the refused dialog left no listener behind, and IsAtButtons that
        // this Escape didn't go on to open a menu.
        Assert.Equal(("no", false), (Heard(), WrackleInputManager.IsAtButtons));
        Assert.Equal((UIState.Normal, GameSpeed.Two, true), (UIManager.State, GameSpeedManager.GameSpeed, PopUpDialog.CanPopup));
    }

    [Fact]
    public void Enter_and_Escape_and_the_bright_button_give_nothing_up_in_any_question_of_the_game()
    {
        // Terms of the answers that give nothing up. A question whose preselected or cancel answer
        // is missing here fails the test, so a new harmless wording has to be added.
        string[] harmless =
        [
            "UI_Stay", "UI_Cancel", "UI_Keep", "UI_OpenLink", "Architect_GoOn", "Gull_Keep", "Menu_Quit",
            "UI_Revert", "UI_Load",
        ];
        var questions = Assets.All<DialogProperties>().Where(question =>
            question is { EnableCancelButton: true, EnableConfirmButton: true, CharacterLimit: 0 }).ToList();
        // Guards the loop: a filter that matched nothing would let the test pass without checking
        // a question.
        Assert.True(questions.Count > 10);
        foreach (var question in questions)
        {
            // Whoever presses on hasn't read the question.
            Game.Tap(Key.Enter);
            Dialog.TryOpenPopUpDialog(question, "Well?", Answered);
            Game.Run(0.3f);
            // Only 0.3 s after opening, Enter must not count yet, so the dialog is still up and
            // CanPopup false. After another second it does count.
            Game.Tap(Key.Enter);
            Assert.False(PopUpDialog.CanPopup);
            Game.Run(1);
            var bright = Dialog.GetAllInChildren<Button>().Single(button => button.Get<Image>()!.Style!.Name == "teal");
            Assert.Equal(EventSystem.Current!.Selected, bright.SceneObject);
            Game.Tap(Key.Enter);
            Game.Step();
            // A yes means that Enter pressed the confirm button, so its text is the one to judge;
            // otherwise it is the cancel button's.
            var answer = Heard() == "yes" ? question.LocalizedConfirmButtonText : question.LocalizedCancelButtonText;
            Assert.True(harmless.Contains(answer.Term), $"'{question}' begins at '{answer.Text}'");
            Assert.Contains(question.LocalizedCancelButtonText.Term, harmless);
        }
    }

    [Fact]
    public void A_gamepads_button_for_back_says_no()
    {
        Game.TakeGamepad();
        Dialog.TryOpenPopUpDialog(Properties("external_link"), answered: Answered);
        Game.Run(1.1f);
        Game.Tap(PadButton.East);
        Assert.Equal(("no", true), (Heard(), PopUpDialog.CanPopup));
        Assert.False(WrackleInputManager.IsAtButtons);

        // The same button gives a yes here, just as Escape does in the messages without a cancel
        // button below.
        Dialog.TryOpenPopUpDialog(Properties("save_failed"), answered: Answered);
        Game.Run(1.1f);
        Game.Tap(PadButton.East);
        Assert.Equal(("yes", true), (Heard(), PopUpDialog.CanPopup));
    }

    [Fact]
    public void Escape_closes_every_message_that_asks_nothing_and_opens_no_menu()
    {
        var messages = Assets.All<DialogProperties>().Where(box =>
            box is { EnableCancelButton: false, EnableConfirmButton: true, CharacterLimit: 0 }).ToList();
        Assert.True(messages.Count > 5);
        foreach (var message in messages)
        {
            Dialog.TryOpenPopUpDialog(message, "Well.", Answered);
            Game.Run(1.1f);
            Game.Tap(Key.Escape);
            Game.Run(0.3f);
            Assert.Equal(("yes", true, false), (Heard(), PopUpDialog.CanPopup, WrackleInputManager.IsAtButtons));
        }
    }

    [Fact]
    public void Escape_opens_and_closes_the_game_menu_but_not_below_a_question()
    {
        GameSpeedManager.SetGameSpeed(GameSpeed.Two, true);
        // Puts four facts into one string: UI state, speed, whether the game menu is open and
        // whether a dialog could open.
        string State() =>
            $"{UIManager.State} {GameSpeedManager.GameSpeed} {GameManager.UIManager!.IsPanelOpen(PanelID.GameMenu)} "
                + $"{PopUpDialog.CanPopup}";
        void Escape()
        {
            Game.Tap(Key.Escape);
            Game.Run(0.5f);
        }
        Escape();
        Assert.Equal("Paused Paused True True", State());
        Dialog.TryOpenPopUpDialog(Properties("external_link"));
        Game.Run(1);
        // This Escape only closes the question: the string is the same as before it came. The next
        // one closes the menu and brings speed Two back.
        Escape();
        Assert.Equal("Paused Paused True True", State());
        Escape();
        Assert.Equal("Normal Two False True", State());
    }

    [Fact]
    public void Keys_and_a_gamepad_reach_the_buttons_of_a_question_and_nothing_else()
    {
        Dialog.TryOpenPopUpDialog(Properties("external_link"), answered: Answered);
        Game.Click("Open your browser?");
        Game.Tap(Key.Enter);
        Assert.Equal("yes", Heard());

        Dialog.TryOpenPopUpDialog(Properties("external_link"), answered: Answered);
        foreach (var key in new[] { Key.Up, Key.Left, Key.Down, Key.Right })
        {
            Game.Tap(key);
            Game.Step();
            Assert.True(EventSystem.Current!.Selected!.Transform.IsChildOf(Dialog.Transform));
        }
        Devices.Post(new PadConnected(1, "Pad"));
        // Right came last and leaves Cancel selected, so the pad's South answers no.
        Devices.Post(new PadButtonEvent(1, PadButton.South, true));
        Devices.Post(new PadButtonEvent(1, PadButton.South, false));
        Game.Step();
        Assert.Equal("no", Heard());
    }

    [Fact]
    public void A_question_that_follows_from_an_answer_keeps_its_own_listener_and_its_own_pause()
    {
        Dialog.TryOpenPopUpDialog(Properties("external_link"), answered: yes =>
        {
            Answered(yes);
            // The first dialog is already closed when its listener runs; otherwise the second
            // could not be opened from inside it.
            Assert.Equal(UIState.Normal, UIManager.State);
            Dialog.TryOpenPopUpDialog(Properties("remove_save"), "Really?", again => _heard.Add($"second {again}"));
        });
        Dialog.OnPopUpClosed = () => _heard.Add("closed");
        Game.Click("Open");
        // OnPopUpClosed runs once, after the listener, for the first dialog. It isn't kept for the
        // second, whose answer is heard alone further down.
        Assert.Equal("yes closed", Heard());
        Assert.Equal((UIState.Paused, GameSpeed.Paused), (UIManager.State, GameSpeedManager.GameSpeed));
        Assert.Equal("Delete this save? | Really? | Delete | Cancel", Shown());
        Game.Click("Cancel");
        Assert.Equal("second False", Heard());
        Assert.Equal((UIState.Normal, GameSpeed.One), (UIManager.State, GameSpeedManager.GameSpeed));
    }

    [Fact]
    public void Queued_notices_open_one_after_the_other_and_a_timed_one_counts_down_while_time_stands_still()
    {
        Dialog.QueuePopUp(Properties("save_failed"));
        Dialog.QueuePopUp(Properties("revert_resolution"));
        // The same notice a second time: at the end no window is left, though nobody has answered
        // a third one.
        Dialog.QueuePopUp(Properties("save_failed"));
        Dialog.ShowQueuedPopUps();
        Assert.StartsWith("The game could not be saved", Shown());
        Game.Click("OK");
        // Added only now, so that it hears the timed notice and not the OK of the one before.
        Dialog.DialogFeedbackEvent.Add(Answered);
        Assert.Contains("15 s", Shown());
        Game.Run(5);
        Assert.Contains("10 s", Shown());
        Assert.Equal(GameSpeed.Paused, GameSpeedManager.GameSpeed);
        // 5 s and 11 s make 16, just past the 15 s of the countdown, which ends in a no. The
        // game's own time is stopped all the while.
        Game.Run(11);
        Assert.Equal(("no", "", true), (Heard(), Shown(), PopUpDialog.CanPopup));
        Assert.Equal(GameSpeed.One, GameSpeedManager.GameSpeed);
    }

    [Fact]
    public void A_name_is_asked_for_until_it_is_right_however_it_is_confirmed()
    {
        Assert.True(Dialog.TryPopUpInput(Properties("save_name"), "Reef", Answered));
        Game.Step();
        Assert.Equal(UIState.Typing, UIManager.State);
        // What stands there is seen from its first letter on.
        Assert.Equal(0, Dialog.GetInChildren<InputField>()!.TextLabel.RectTransform.OffsetMin.X);
        // The slash replaces Reef, as the field selects its text at first. A name without letters
        // or digits takes away the Save button, and Enter must not confirm it either.
        Game.Type("/");
        Assert.Contains("A name needs letters or digits", Shown());
        Assert.DoesNotContain("| Save", Shown());
        Game.Tap(Key.Enter);
        Game.Step();
        Assert.Equal("", Heard());
        // The system or the game keeps these names for itself.
        foreach (var name in new[] { "con", "Autosaves" })
        {
            Dialog.GetInChildren<InputField>()!.Text = name;
            Game.Tap(Key.Enter);
            Game.Step();
            Assert.Contains("This name is reserved", Shown());
            Assert.Equal("", Heard());
        }
        // Still being typed: all of it, since the field selects what stands there.
        Game.Type("Calm bay");
        Assert.DoesNotContain("A name needs", Shown());
        Game.Tap(Key.Enter);
        Assert.Equal(("Calm bay", UIState.Normal), (Heard(), UIManager.State));

        Dialog.TryPopUpInput(Properties("save_name"), "Reef", Answered);
        Game.Click("Cancel");
        Assert.Equal("no", Heard());
    }

    [Fact]
    public void With_a_gamepad_one_press_takes_the_suggested_name_and_without_one_the_letters_come_first()
    {
        Game.TakeGamepad();
        Dialog.TryPopUpInput(Properties("save_name"), "Reef", Answered);
        Game.Run(0.5f);
        Game.Tap(PadButton.South);
        Assert.Equal("Reef", Heard());

        // With no name to accept, the first South brings up the letters and the second presses the
        // one selected, 1.
        Dialog.TryPopUpInput(Properties("save_name"), "", Answered);
        Game.Run(0.5f);
        Game.Tap(PadButton.South);
        Game.Tap(PadButton.South);
        Assert.Equal("1", Dialog.GetInChildren<InputField>()!.Text);
    }

    [Fact]
    public void Escape_leaves_every_prompt_for_a_name_typing_or_not_and_opens_no_menu()
    {
        foreach (var prompt in Assets.All<DialogProperties>().Where(prompt => prompt is { CharacterLimit: > 0, BigPanel: false }))
            foreach (var isTyping in new[] { true, false })
            {
                Assert.True(Dialog.TryPopUpInput(prompt, "", Answered));
                Game.Step();
                Game.Type("7");
                if (!isTyping) Game.Tap(Key.Tab);
                Assert.Equal(isTyping, EventSystem.Current!.EditedField.Exists());
                Game.Tap(Key.Escape);
                Game.Run(0.3f);
                Assert.Equal(("no", true, false), (Heard(), PopUpDialog.CanPopup, WrackleInputManager.IsAtButtons));
            }
    }

    [Fact]
    public void Escape_neither_loses_a_long_text_nor_ends_its_typing()
    {
        Assert.True(Dialog.TryPopUpInput(Properties("report_description"), "", Answered));
        Game.Step();
        // Escape would end a short prompt with a no; here typing goes on after it, and both pieces
        // arrive as one text.
        Game.Type("Old");
        Game.Tap(Key.Escape);
        Game.Step();
        Game.Type(" Bess");
        Game.Click("OK");
        Assert.Equal("Old Bess", Heard());
    }

    [Fact]
    public void The_platforms_own_keyboard_is_told_what_is_wrong_and_asks_again()
    {
        var steam = DispatchProxy.Create<ISteam, SteamKeyboard>();
        // The created object is an ISteam and also derives from SteamKeyboard, so this cast
        // reaches its fields.
        var keyboard = (SteamKeyboard)(object)steam;
        SteamManager.Steam.Value = steam;
        SteamManager.Instance.SceneObject.Destroy();
        OpenProfile();
        Assert.True(Dialog.TryPopUpInput(Properties("save_name"), "Reef", Answered));
        Assert.Equal(("Name this save", "Reef", true), (keyboard.Description, keyboard.Text, PopUpDialog.CanPopup));
        // A bad name makes the game ask anew, which puts a new callback into Answer; the next call
        // therefore answers the second request.
        keyboard.Answer("/?");
        Assert.Equal(("", "/?"), (Heard(), keyboard.Text));
        Assert.StartsWith("A name needs letters", keyboard.Description);
        keyboard.Answer("Bay");
        Assert.Equal("Bay", Heard());
    }

    /// <summary>
    /// DispatchProxy derives a class from this one at run time, so it must not be sealed and needs
    /// a constructor without parameters.
    /// </summary>
    public class SteamKeyboard : DispatchProxy
    {
        public string Description = "", Text = "";
        public Action<string?> Answer = _ => { };

        protected override object? Invoke(MethodInfo? method, object?[]? arguments)
        {
            // Keeps the request's description, suggested text and callback, arguments 0, 2 and 3,
            // for the test to check and answer.
            if (method!.Name == nameof(ISteam.TryAskForText))
                (Description, Text, Answer) = ((string)arguments![0]!, (string)arguments[2]!, (Action<string?>)arguments[3]!);
            if (method.Name == nameof(ISteam.TryGetStat)) arguments![1] = 0;
            // Calls that return a bool say true only for these three, and false otherwise.
            // Anything else that isn't void gets an empty string array, so an ISteam member with
            // another kind of return type needs a case of its own.
            if (method.ReturnType == typeof(bool))
                return method.Name is nameof(ISteam.TryAskForText) or nameof(ISteam.TryInitialize) or "get_HasOwnKeyboard";
            return method.ReturnType == typeof(void) ? null : Array.Empty<string>();
        }
    }

    [Fact]
    public void A_page_of_the_web_opens_only_after_a_yes()
    {
        // Takes the place of the browser: the address lands in _heard and no page opens.
        App.OpenWebPage.Value = _heard.Add;
        GameEventDispatcher.AddListener(GameEventType.UIClick, e => _heard.Add($"{((UIEvent)e!).CallType}"));
        Content.LoadText(
            "Template link: { size: 200 44, button: UI_Interact, BrowserLink: { url: wrackle.example/talk, uiEvent: "
                + "DiscordLink } }");
        var link = Assets.Get<Template>("link").Root.Instantiate(GameManager.UIManager!.Transform).Get<Button>()!;
        Game.Click(link);
        Game.Click("Cancel");
        // After Cancel neither the click event nor the page is heard; after Open both are, the
        // event first.
        Assert.Equal("", Heard());
        Game.Click(link);
        Game.Click("Open");
        Assert.Equal("DiscordLink wrackle.example/talk", Heard());
    }

    [Fact]
    public void A_dialog_closed_by_code_answers_nobody()
    {
        Dialog.TryPopUpInput(Properties("save_name"), "Reef", Answered);
        Dialog.ClosePopUp();
        Assert.True(Dialog.TryPopUpInput(Properties("save_name"), "Bay", Answered));
        Game.Tap(Key.Enter);
        Assert.Equal(("Bay", UIState.Normal, GameSpeed.One), (Heard(), UIManager.State, GameSpeedManager.GameSpeed));
        Dialog.ClosePopUp();
        Assert.Equal("Bad code!", Assert.Single(TakeLog()).Message);
    }

    [Fact]
    public void The_town_that_stands_still_has_a_frame_and_an_overlays_frame_lies_within_it()
    {
        var frames = Scenes.FindFirst<Frames>()!;
        // Lists the active frames with their left offset. Within the frame for paused time an
        // overlay's frame moves in to 12; alone it lies at 0.
        string Shown() => string.Join(" ", frames.Transform.Children.ToArray().Where(frame => frame.SceneObject.ActiveSelf)
            .Select(frame => $"{frame} {((RectTransform)frame).OffsetMin.X}"));
        new OverlayEvent(Overlays.Type.Energy).Dispatch();
        Assert.Equal("Energy 0", Shown());
        GameSpeedManager.ToggleGameSpeedZero();
        Game.Step();
        Assert.Equal("Paused 0 Energy 12", Shown());
        new OverlayEvent(Overlays.Type.Weight).Dispatch();
        GameSpeedManager.ToggleGameSpeedZero();
        Game.Step();
        Assert.Equal("Weight 0", Shown());
        new OverlayEvent(Overlays.Type.None).Dispatch();
        Assert.Equal("", Shown());
    }
}
