namespace Wrackle.Tests;

public sealed class PlayedGameTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("wrackle-played").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    static void AwaitSea(PlayedGame game)
    {
        game.Await("scene", "_02_GameWorld");
        game.Await("started", "True");
        // The game before still counts as started in the first frames of a load.
        game.Await("loading", "False");
    }

    static void BuildAWalkwayAndAStore(PlayedGame game)
    {
        game.Press("Build");
        // On a busy machine a click can come before the tool has followed the pointer. The walkway's pontoon stands at once.
        for (var tries = 0; tries < 5 && !game.Read("built").Contains("pontoon"); tries++)
        {
            game.Press("walkway");
            game.Await("state", "Building");
            game.Input("mousemove", "707", "545", "sleep", "1");
            game.Click("707", "545");
            game.Input("sleep", "0.5", "mousemove", "818", "667", "sleep", "1");
            game.Click("818", "667");
            game.Input("sleep", "1.5");
        }
        game.Press("stores");
        game.Press("crate_stack");
        game.Input("mousemove", "462", "533", "sleep", "1");
        game.Click("462", "533");
        game.Await("state", "Normal");
        game.Press("Build");
        game.Key("3");
        game.Await("built", built => built.Contains("walkway") && built.Contains("crate_stack"), "a walkway and a store");
        game.Key("1");
    }

    static void DropABuoyAndSail(PlayedGame game)
    {
        // The first driftwood floats behind the town.
        game.Key("7");
        game.Click("640", "200");
        game.Await("markers", "1");

        var position = game.Read("position");
        game.Key("m");
        game.Await("state", "Map");
        game.Input("sleep", "0.5", "keydown", "Up", "sleep", "1.5", "keyup", "Up", "sleep", "1");
        game.Press("MapButton");
        game.Await("state", "Normal");
        game.Await("position", place => place != position, "another place");
    }

    [LinuxFact]
    public void A_player_names_a_town_looks_around_saves_it_leaves_and_finds_it_again()
    {
        using (var game = new PlayedGame(_folder))
        {
            // The first start paints all icons, with the models on them.
            game.Await("scene", "_01_MainMenu", seconds: 300);
            Assert.DoesNotContain("Load ", game.Read("buttons"));
            game.Press("New");
            // A game without talks, then the difficulty.
            game.Press("Classic");
            game.Press("Onward");
            game.Press("Onward");
            AwaitSea(game);
            game.Press("Choose");
            game.Press("AllAboard");
            game.Press("Name");
            game.Input("key", "ctrl+a", "type", "--delay", "60", "Wet Boots");
            game.Press("CastOff");
            game.Await("town", "Wet Boots");
            game.Await("state", "Normal");

            BuildAWalkwayAndAStore(game);
            DropABuoyAndSail(game);

            var camera = game.Read("camera");
            game.Input("keydown", "w", "sleep", "0.6", "keyup", "w");
            game.Await("camera", place => place != camera, "another place");
            var zoom = game.Read("zoom");
            game.Input("mousemove", "640", "500", "click", "4", "click", "4");
            game.Await("zoom", level => level != zoom, "another one");

            game.Key("3");
            game.Await("speed", "Three");
            game.Key("space");
            game.Await("speed", "Zero");
            Assert.True(game.IsWarm(90, 25), "No board is drawn over the water at the upper left");
            game.Key("Escape");
            game.Await("state", "Paused");
            // A save by hand so soon after the first one is refused.
            game.Input("sleep", "5");
            game.Press("Save");
            game.Press("New");
            game.Await("dialog", "True");
            game.Input("key", "ctrl+a", "type", "--delay", "60", "Evening");
            game.Press("Ok");
            game.Await("saves", "2");
            game.Press("Resume");
            game.Await("state", "Normal");

            // The town lies in the middle of the picture again. Escape lets go of it and does no more.
            game.Key("Home");
            game.Await("selected", "");
            // The way home takes a moment, and a click made meanwhile is lost.
            for (var tries = 0; tries < 5 && game.Read("selected") != "town_heart"; tries++)
            {
                game.Click("640", "420");
                game.Input("sleep", "1");
            }
            game.Await("selected", "town_heart");
            game.Await("buttons", buttons => buttons.Contains("Rename "), "those of its panel");
            game.Input("sleep", "0.5");
            game.Key("Escape");
            game.Await("selected", "");
            game.Press("CornerMenu");
            game.Press("Load");
            game.Press("town_slot");
            game.Press("load_slot");
            // Time stood still until now.
            game.Await("speed", "One");
            AwaitSea(game);
            game.Await("town", "Wet Boots");
            game.Await("state", "Normal");

            game.Key("Escape");
            game.Press("Quit");
            game.AwaitEnd();
        }
        using (var game = new PlayedGame(_folder))
        {
            game.Press("Continue");
            AwaitSea(game);
            game.Await("town", "Wet Boots");
        }
    }
}
