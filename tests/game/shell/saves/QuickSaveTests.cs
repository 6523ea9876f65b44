using WrackleGame;

namespace Wrackle.Tests;

/// <summary>One key saves the town.</summary>
public sealed class QuickSaveTests : SaveScreenTest
{
    [Fact]
    public void Quick_saves_have_a_file_of_their_own_and_never_ask_also_when_all_saves_are_gone()
    {
        StartTown();
        OpenMenu();
        Press("QuickSave");
        Pass();
        Assert.Equal(["Reef/Quick save.wv", "Reef/Reef.wv"], Files());
        var save = Run.Saves[0];

        Press("Resume");
        Game.Tap(Key.F5);
        Game.Run(0.5f);
        Assert.Equal(1, Scenes.FindFirst<SaveNotice>()!.Get<CanvasGroup>()!.Alpha);

        GameManager.UIManager!.DisplayPanel(PanelID.SurvivalGuide);
        Game.Run(0.3f);
        var search = Scenes.FindFirst<SearchBar>()!;
        Game.Click(search);
        Game.Type("wat");
        var before = File.ReadAllBytes(save.Path);
        Game.Tap(Key.F5);
        Game.Type("er");
        Pass();
        Assert.Equal("water", search.Text);
        Assert.NotEqual(before, File.ReadAllBytes(save.Path));
        GameManager.UIManager.ClosePanel(PanelID.SurvivalGuide);
        Game.Run(0.3f);

        foreach (var known in Run.Saves.ToArray()) Run.RemoveSave(known);
        Pass();
        Game.Tap(Key.F5);
        Pass();
        Assert.Equal(["Reef/Quick save.wv"], Files());
        Directory.Delete(SaveFolders.Root, recursive: true);
        Game.Tap(Key.F5);
        Pass();
        Assert.Equal(["Reef/Quick save.wv"], Files());
        Assert.Equal((true, false), (PopUpDialog.CanPopup, GameManager.UIManager.IsPanelOpen(PanelID.GameMenu)));
    }

    [Fact]
    public void A_quick_save_leaves_the_name_that_is_being_typed_and_its_question()
    {
        StartTown();
        string? name = null;
        PopUpDialog.Instance!.TryPopUpInput(Assets.Get<DialogProperties>("save_name"), "", (typed, _) => name = typed);
        Game.Step();
        Game.Type("Old");
        Game.Tap(Key.F5);
        Pass();
        Assert.Contains("Reef/Quick save.wv", Files());
        Game.Type(" Bess");
        Game.Tap(Key.Enter);
        Assert.Equal("Old Bess", name);
    }

    [Fact]
    public void The_key_says_that_a_lost_town_is_not_saved()
    {
        StartTown();
        LoseTown();
        Game.Tap(Key.F5);
        Pass();
        Assert.Contains(Texts.Get("SaveFault_NobodyLeft"), ShownTexts);
        Assert.Equal(["Reef/Reef.wv"], Files());
    }

    [Fact]
    public void During_a_scene_of_the_story_only_a_save_that_the_player_asked_for_is_told()
    {
        StartTown();
        Game.Run(3);
        GameManager.UIManager!.SetGameInputsBlockerActive(true);
        var notice = Scenes.FindFirst<SaveNotice>()!.Get<CanvasGroup>()!;
        Game.Tap(Key.F5);
        Game.Run(0.5f);
        Assert.Equal(1, notice.Alpha);
        Game.Run(3);

        Run.SaveBeforeSuspend();
        Game.Run(0.5f);
        Assert.Equal(0, notice.Alpha);
        GameManager.UIManager.SetGameInputsBlockerActive(false);
        Game.Run(0.5f);
        Assert.Equal(1, notice.Alpha);
    }
}
