using WrackleGame;

namespace Wrackle.Tests;

/// <summary>A test in which a town is named, saved and loaded as the player does it: in the game's windows.</summary>
public abstract class SaveScreenTest : SaveTest
{
    protected static T Shown<T>(string name) where T : Component => Scenes.FindAll<T>().First(found => found.Name == name);

    /// <summary>In the list of a town's saves.</summary>
    protected static CommunitySaveGroupOverviewSlot Card(string save) =>
        Scenes.FindAll<CommunitySaveGroupOverviewSlot>().Single(slot => slot.Save.Name == save);

    protected void Press(string name)
    {
        Shown<Button>(name).Click();
        Game.Run(0.3f);
    }

    protected void OpenMenu()
    {
        if (!GameManager.UIManager!.IsPanelOpen(PanelID.GameMenu)) GameManager.UIManager.OpenGameMenu();
        Game.Run(0.3f);
    }

    protected void OpenSaveWindow()
    {
        OpenMenu();
        Press("Save");
    }

    /// <summary>Its saves, from the list of towns.</summary>
    protected void OpenTown(int place = 0)
    {
        Scenes.FindAll<CommunitySavesOverviewSlot>()[place].Get<Button>()!.Click();
        Game.Step();
    }
}
