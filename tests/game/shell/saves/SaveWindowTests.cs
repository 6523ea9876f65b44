using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The player writes a save by a name of its own.</summary>
public sealed class SaveWindowTests : SaveScreenTest
{
    void Type(string text)
    {
        Scenes.FindAll<InputField>().First(field => field.IsActiveAndEnabled).Text = text;
        Press("Ok");
    }

    [Fact]
    public void Overwriting_asks_first_and_no_keeps_the_file_as_it_was()
    {
        StartTown();
        OpenSaveWindow();
        Press("New");
        Assert.Equal("Reef 2", Scenes.FindAll<InputField>().First(field => field.IsActiveAndEnabled).Text);
        foreach (var sign in "Eve/n:ing?") Devices.Post(new TextTyped($"{sign}"));
        Game.Step();
        Assert.Equal("Evening", Scenes.FindAll<InputField>().First(field => field.IsActiveAndEnabled).Text);
        Press("Ok");
        Pass();
        Assert.Equal(["Reef/Evening.wv", "Reef/Reef.wv"], Files());
        Assert.Empty(Scenes.FindAll<SaveAsWindow>());

        var before = File.ReadAllBytes(Path.Combine(SaveFolders.Root, "Reef", "Evening.wv"));
        OpenSaveWindow();
        Press("New");
        Type("evening");
        Press("Cancel");
        Press("New");
        Scenes.FindAll<InputField>().First(field => field.IsActiveAndEnabled).Text = "evening";
        Game.Click(Shown<Button>("Ok"));
        foreach (var isDown in new[] { true, false })
        {
            Devices.Post(new MouseButtonEvent(MouseButton.Left, isDown, Mouse.Position));
            Game.Step();
        }
        Game.Run(0.3f);
        Assert.False(PopUpDialog.CanPopup, "a double click has answered a question that nobody could read");
        Press("Cancel");
        Pass();
        Assert.Equal(before, File.ReadAllBytes(Path.Combine(SaveFolders.Root, "Reef", "Evening.wv")));
        Scenes.FindAll<SaveAsSlot>().First(slot => slot.Save.Name == "Evening").Get<Button>()!.Click();
        Game.Run(0.3f);
        Press("Ok");
        Pass();
        Assert.NotEqual(before, File.ReadAllBytes(Path.Combine(SaveFolders.Root, "Reef", "Evening.wv")));
    }

    [Fact]
    public void A_town_without_a_name_is_said_to_have_no_saves_yet_also_during_a_scene()
    {
        StartGame();
        void AssertSaid()
        {
            Game.Run(0.3f);
            Assert.Contains(Scenes.FindAll<Label>(), label => label.Text == Texts.Get("SaveFault_Unnamed"));
            Press("Ok");
        }
        OpenMenu();
        Press("QuickSave");
        AssertSaid();
        Press("Resume");
        Content.LoadText("DialogueTreeProperties opening: { staging: Scene, script: { main: [Morning., Tea?] } }");
        Assets.Get<DialogueTreeProperties>("opening").StartDialogue();
        Game.Run(0.5f);
        Assert.True(UIManager.IsPaused);
        Game.Tap(Key.F5);
        AssertSaid();
        Assert.False(GameManager.UIManager!.IsPanelOpen(PanelID.GameMenu));
    }

    [Fact]
    public void An_autosave_that_reaches_the_disk_leaves_the_name_of_a_new_save_to_be_typed()
    {
        StartTown();
        OpenSaveWindow();
        Press("New");
        App.SetPaused(true);
        App.SetPaused(false);
        Game.Run(0.3f);
        Assert.Contains(Run.Saves, save => save.Type == SaveType.Autosave);
        Assert.Single(Scenes.FindAll<SaveAsWindow>());
        Type("Evening");
        Pass();
        Assert.Contains("Reef/Evening.wv", Files());
        Assert.Empty(Scenes.FindAll<SaveAsWindow>());
    }
}
