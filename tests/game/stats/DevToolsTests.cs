/*
 * Tests the developers' panel: the typed code that unlocks it, spawning items by click, and the
 * automatic supply of building costs. Type sends real key taps, so the code is checked along the
 * same way as a player's input.
 */
using WrackleGame;

namespace Wrackle.Tests;

public class DevToolsTests
{
    static SceneObject Window => Scenes.FindFirst<DevTools>()!.SceneObject.Find("Window")!;

    /// <summary>
    /// Ends with the Grave key, which asks for the panel. An empty text therefore sends that key
    /// alone.
    /// </summary>
    static void Type(Town town, string letters)
    {
        foreach (var letter in letters) town.Game.Tap(Enum.Parse<Key>($"{letter}", ignoreCase: true));
        town.Game.Tap(Key.Grave);
    }

    /// <summary>
    /// A wrong start is forgiven if the whole code follows, as in "ploxplokt", but a doubled first
    /// letter is not.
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
        Town.Override(GameSettings.Instance!.UISettings, "_devToolsCode", code);
        Type(town, typed);
        Assert.Equal(opens, Window.ActiveSelf);
    }

    [Fact]
    public void Items_come_and_go_by_clicks_and_a_loaded_game_is_locked_again()
    {
        using var town = Town.Start(drifters: 0);
        Type(town, "plokt");
        GameManager.UIManager!.CloseAllPanels();
        town.Run(0.3f);
        town.Game.Click("Items");
        town.Run(1);
        var water = Window.GetAllInChildren<ItemSpawnIcon>().Single(icon => icon.Properties == Town.Kind("water"));
        // The stock carries over between rounds: 0 + 5 = 5, then 5 - 2 = 3, and taking 9 from 3
        // stops at 0.
        foreach (var (amount, stock) in new[] { ("5", 5), ("-2", 3), ("-9", 0) })
        {
            Window.GetInChildren<ItemDevTools>()!.SetSpawnAmount(amount);
            town.Game.Click(water);
            Assert.Equal(stock, town.Stock("water"));
        }

        // The code was entered before the load, so if the unlocking survived it, the key alone
        // would open the window.
        town.SaveAndLoad();
        Type(town, "");
        Assert.False(Window.ActiveSelf);
    }

    [Fact]
    public void Spawning_a_cost_stops_where_the_stores_are_full()
    {
        using var town = Town.Start(drifters: 0, stock: "rope 77");
        // With automatic spawning off the call still reports success, but adds nothing.
        Assert.True(BuildingDevTools.TryAutoSpawnResources(Town.Items("planks 2")));
        Assert.Equal(0, town.Total("planks"));

        BuildingDevTools.AutoSpawnResources = true;
        Assert.True(BuildingDevTools.TryAutoSpawnResources(Town.Items("planks 2")));
        Assert.Equal(2, town.Stock("planks"));
        // After 77 rope and 2 planks only one more plank fits. The call reports failure yet keeps
        // that one, hence 3 in total.
        Assert.False(BuildingDevTools.TryAutoSpawnResources(Town.Items("planks 2")));
        Assert.Equal(3, town.Total("planks"));
        town.TakeLog();
    }
}
