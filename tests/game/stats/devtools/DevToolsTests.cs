/*
 * Covers what goes beyond single controls: unlocking the panel, spawning items and costs, running
 * through the quests, and right clicks in the world. Each test starts its own town, and most open
 * a section through DevPanel. RightClick at the end sends real pointer events, so those tests pass
 * through the same input as a player's hand.
 */
using WrackleGame;
using static Wrackle.Tests.DevPanel;

namespace Wrackle.Tests;

public class DevToolsTests
{
    /// <summary>
    /// Wrong letters before the code do no harm in "ploxplokt", but in "pplokt" the doubled first
    /// letter spoils it: the second p breaks the attempt and doesn't begin a new one.
    /// </summary>
    [Theory]
    [InlineData("plokt", "plokt", true)]
    [InlineData("plokt", "ploxplokt", true)]
    [InlineData("plokt", "pplokt", false)]
    [InlineData("plokt", "", false)]
    [InlineData("zz", "plokt", false)]
    [InlineData("", "plokt", false)]
    public void Only_the_code_of_the_settings_unlocks_the_panel(string code, string typed, bool opens)
    {
        using var town = Town.Start(drifters: 0);
        // Has to happen before the typing. The "zz" case shows that the setting decides, as the
        // usual code then opens nothing.
        Town.Override(GameSettings.Instance!.UISettings, "_devToolsCode", code);
        Type(town, typed);
        Assert.Equal(opens, Window.ActiveSelf);
    }

    [Fact]
    public void Items_come_and_go_by_clicks_and_a_loaded_game_is_locked_again()
    {
        using var town = Town.Start(drifters: 0);
        var panel = new DevPanel(town, "Items");
        var water = Window.GetAllInChildren<ItemSpawnIcon>().Single(icon => icon.Properties == Town.Kind("water"));
        // The stock carries over from one round to the next: 0 + 5 = 5, 5 - 2 = 3, and 3 - 9 stops
        // at 0 instead of going to -6.
        foreach (var (amount, stock) in new[] { ("5", 5), ("-2", 3), ("-9", 0) })
        {
            panel.Use("Amount/Field", amount);
            town.Game.Click(water);
            Assert.Equal(stock, town.Stock("water"));
        }

        town.SaveAndLoad();
        // Taps only the developer's key, which would do if the code typed earlier still counted
        // after loading.
        Type(town, "");
        Assert.False(Window.ActiveSelf);
    }

    [Fact]
    public void Spawning_a_cost_stops_where_the_stores_are_full()
    {
        // 77 rope leaves room for just three more items, which the planks below use up.
        using var town = Town.Start(drifters: 0, stock: "rope 77");
        // With the switch off the answer is still true, but nothing is spawned.
        Assert.True(BuildingDevTools.TryAutoSpawnResources(Town.Items("planks 2")));
        Assert.Equal(0, town.Total("planks"));

        BuildingDevTools.AutoSpawnResources = true;
        Assert.True(BuildingDevTools.TryAutoSpawnResources(Town.Items("planks 2")));
        Assert.Equal(2, town.Stock("planks"));
        // Only one of these two planks fits, so the total goes from 2 to 3 and the answer is
        // false. A partial spawn is kept, not taken back.
        Assert.False(BuildingDevTools.TryAutoSpawnResources(Town.Items("planks 2")));
        Assert.Equal(3, town.Total("planks"));
        town.TakeLog();
    }

    [Fact]
    public void Every_quest_can_be_started_and_skipped()
    {
        using var town = Town.Start(drifters: 2, world: "story_world");
        var panel = new DevPanel(town, "Story");
        // The text of an option is also the name of the quest's asset.
        foreach (var quest in ((Dropdown)panel["Quest"]).Options.Select(option => Assets.Get<QuestProperties>(option.Text)))
        {
            panel.Use("Quest", quest.Name);
            Window.GetInChildren<NarrativeDevTools>()!.StartSelectedQuest();
            town.Hear();
            // Completed counts too, since a quest may already be over once its lines have been
            // heard.
            Assert.True(StoryManager.IsQuestActiveOrCompleted(quest), quest.Name);
            // Takes no quest but skips the current one, so each quest must be done before the next
            // is started.
            NarrativeDevTools.SkipCurrentQuest();
            town.Hear();
            Assert.True(StoryManager.IsQuestCompleted(quest), quest.Name);
        }
        // Started like this, a quest has no giver to speak its lines, and no place of its own.
        town.TakeLog();
    }

    [Fact]
    public void Control_and_a_right_click_send_the_selected_drifter_to_the_nearest_deck()
    {
        using var town = Town.Start(drifters: 1);
        var drifter = town.Drifters[0];
        // Made only for its effect: the shortcut is tried with the panel unlocked and open.
        _ = new DevPanel(town, "Drifters");
        Selector.Select(drifter.GetInChildren<SelectionLink>()!);
        // Stays down during the click, which is what makes it an order to walk.
        Devices.Post(new KeyEvent(Key.LeftControl, true));
        RightClick(town, new(3, 0, -3));
        // The expected node is worked out from where the cursor is now, so the pointer mustn't
        // move between the click and this line.
        Assert.Equal(GameManager.GraphManager!.ConstructionGraph.ReturnClosestNode(CursorManager.BuildingPosition),
            Assert.IsType<PathfindingNodeTarget>(drifter.Navigator.Target).ReturnPathfindingNode(null));
    }

    [Fact]
    public void Right_clicks_pick_who_goes_and_where_to()
    {
        using var town = Town.Start(drifters: 1);
        var panel = new DevPanel(town, "Paths");
        // Nobody has been picked yet, so this must log exactly one complaint.
        panel.Use("Start");
        Assert.Contains("Unable to start navigation!", Assert.Single(town.TakeLog()).ToString());

        // Aims one unit above the drifter's feet to hit the body and not the ground. This click
        // picks who goes, the next one the target.
        RightClick(town, town.Drifters[0].Transform.Position + Vector3.UnitY);
        RightClick(town, new(0, 3, 0));
        Assert.Equal([town.Drifters[0].Navigator.Name, town.Heart.SceneObject.Name, town.Heart.SceneObject.Name],
            panel.Content.GetAllInChildren<InputField>().Select(field => field.Text));
    }

    /// <summary>
    /// Turns a place in the world into a point on the screen, so it must be in the camera's view.
    /// The move gets a step of its own so that the game knows what lies under the pointer before
    /// the button goes down, and press and release fall into separate steps. The panel goes on
    /// letting the pointer through afterwards.
    /// </summary>
    static void RightClick(Town town, Vector3 place)
    {
        // The panel may lie over that place.
        Window.Get<CanvasGroup>()!.CatchesPointer = false;
        var point = Camera.Main!.WorldToScreen(place).AsVector2();
        Devices.Post(new MouseMoved(point, Vector2.One));
        town.Game.Step();
        foreach (var isDown in new[] { true, false })
        {
            Devices.Post(new MouseButtonEvent(MouseButton.Right, isDown, point));
            town.Game.Step();
        }
    }
}
