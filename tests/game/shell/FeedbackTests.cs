/*
 * Fills in the report form with mouse and keys, gamepad or fingers, and reads back the folder it
 * writes. Sending a report sets SavedFolder on the form, and the tests take the files from there.
 * The form is looked up in the scene at each use, so it must be open before a test touches it.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class FeedbackTests : SaveTest
{
    static FeedbackForm Form => Scenes.FindFirst<FeedbackForm>()!;

    /// <summary>
    /// Sorts by the culture's rules, which put log.txt before Reef_snapshot.wv; an ordinal sort
    /// would put the capital R first and break the expected lists.
    /// </summary>
    static string[] FilesIn(string folder) => [.. Directory.GetFiles(folder).Select(path => Path.GetFileName(path)).Order()];

    void OpenForm()
    {
        // The menu gets 0.3 seconds before its button is clicked.
        GameManager.UIManager!.OpenGameMenu();
        Game.Run(0.3f);
        Game.Click("Report a problem");
    }

    [Fact]
    public void A_broken_save_is_reported_once_with_its_file_and_the_log()
    {
        StartTown();
        var save = Run.MostRecentSave!;
        // Keeps the save's own meta info and replaces only its content with three bytes, so the
        // game can still find the save but not load it.
        var garbled = SaveFrame.Pack(new SaveMetaInfo(save).Serialize(), [1, 2, 3]);
        File.WriteAllBytes(save.Path, garbled);
        Load(() => Run.Continue());
        Assert.NotEmpty(TakeLog());
        Game.Click("Report this save");
        // Leaving the form without sending must not use up the one report: the button has to work
        // a second time.
        Game.Tap(Key.Escape);
        Game.Click("Report this save");
        Game.Click("Save report");
        var folder = Form.SavedFolder!;
        Assert.Equal(["Broken - Reef Reef.wv", "log.txt", "report.txt"], FilesIn(folder));
        Assert.Equal(garbled, File.ReadAllBytes(Path.Combine(folder, "Broken - Reef Reef.wv")));
        Assert.Contains("can't be loaded", File.ReadAllText(Path.Combine(folder, "log.txt")));
        Assert.Contains("List: Broken saves\nLabels: High Priority", File.ReadAllText(Path.Combine(folder, "report.txt")));
        Assert.False(BrokenSaveReport.CanReportSave(save.Path));

        Load(LoadingFailureView.MainMenuButtonClick);
        StartGame();
        // A new game after the failure must not hold on to the broken save.
        Assert.Null(PersistenceManager.SaveMetaInfo);
    }

    [Fact]
    public void A_gamepad_writes_the_report_and_its_back_leaves_only_the_letters()
    {
        StartTown();
        var player = new PadInHand(Game);
        player.Open(PanelID.GameMenu);
        player.Press("ButtonReportBug");
        player.Press("Subject");
        player.CloseWindow();
        // This press only succeeds if the step back closed the letters and left the form open.
        player.Press("Subject");
        player.Write("SUNK");
        player.Press("Ok");
        // Only capitals were pressed, yet the text keeps just the first of them.
        Assert.Equal("Sunk", Form.GetInChildren<InputField>()!.Text);
    }

    [Fact]
    public void Fingers_write_a_report_too()
    {
        StartTown();
        TextEntry.HasScreenKeyboard.Value = false;
        var player = new Fingers(Game);
        player.Open(PanelID.GameMenu);
        player.Press("ButtonReportBug");
        player.Press("Subject");
        player.Write("SUNK");
        player.Press("Ok");
        Assert.Equal("Sunk", Form.GetInChildren<InputField>()!.Text);
    }

    [Fact]
    public void A_report_from_the_game_holds_the_town_and_stays_in_its_folder_whatever_its_title()
    {
        StartTown();
        // Five equal messages must end up as one line with their count, "Log (5): again".
        for (var i = 0; i < 5; i++) Log.Info("again");
        OpenForm();
        Assert.Equal(UIState.Typing, UIManager.State);
        // A title that would climb two folders up and holds a question mark. The folder must still
        // lie directly in the root, while the report's text keeps the title as typed.
        Form.GetInChildren<InputField>()!.Text = "../../Sunk?";
        Form.Submit();
        var folder = Form.SavedFolder!;
        // The full path is resolved first, so any step upwards in it would show as a different
        // parent.
        Assert.Equal(FeedbackReport.Root, Path.GetDirectoryName(Path.GetFullPath(folder)));
        Assert.Equal(["log.txt", "Reef_snapshot.wv", "report.txt"], FilesIn(folder));
        Assert.StartsWith($"[{App.Version}] ../../Sunk?", File.ReadAllText(Path.Combine(folder, "report.txt")));
        Assert.Contains("Log (5): again\n", File.ReadAllText(Path.Combine(folder, "log.txt")));
        Game.Tap(Key.Escape);
        Game.Run(0.3f);
        Assert.Equal((UIState.Paused, true), (UIManager.State, GameManager.UIManager!.IsPanelOpen(PanelID.GameMenu)));
    }

    [Fact]
    public void What_was_written_of_a_report_outlasts_Escape_and_a_click_back_into_it()
    {
        StartTown();
        OpenForm();
        var description = Form.GetAllInChildren<InputField>().Single(field => field.IsMultiLine);
        Game.Click(description);
        Game.Type("The kiln went out");
        Game.Tap(Key.Escape);
        // Escape ends the editing but keeps the text, and the form stays open.
        Assert.Equal(("The kiln went out", false), (description.Text, description.IsEditing));
        // Not a double click, which picks a word.
        Game.Run(1);
        Game.Click(description);
        Game.Type(".");
        // The full stop has to be added at the end: a click that selected the text would let it
        // replace everything.
        Assert.Equal("The kiln went out.", description.Text);
    }

    [Fact]
    public void A_save_that_was_deleted_since_it_was_loaded_is_no_fault_of_the_report()
    {
        StartTown();
        // Loading sets LoadedSave, whose file is then deleted. The report must still hold the
        // town, from a fresh snapshot.
        Load(() => Run.Load(Run.Saves.Single()));
        File.Delete(Run.LoadedSave!.Path);
        OpenForm();
        Form.Submit();
        Assert.Equal(["log.txt", "Reef_snapshot.wv", "report.txt"], FilesIn(Form.SavedFolder!));
    }

    [Fact]
    public void A_report_that_cannot_be_written_says_so_and_can_be_tried_again()
    {
        StartTown();
        OpenForm();
        // A file with the folder's name stands in its place, so the folder can't be made and
        // writing fails.
        File.WriteAllText(FeedbackReport.Root, "in the way of the folder");
        Form.Submit();
        Assert.Single(TakeLog());
        Assert.Null(Form.SavedFolder);
        File.Delete(FeedbackReport.Root);
        // The same form is sent again without being reopened, so the failure must have left it
        // usable.
        Form.Submit();
        Assert.Equal(3, FilesIn(Form.SavedFolder!).Length);
    }
}
