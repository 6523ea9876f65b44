namespace Wrackle.Tests;

public sealed class PlayedGameTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("wrackle-played").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void A_player_begins_a_town_looks_around_and_leaves()
    {
        using var game = new PlayedGame(_folder);
        game.Await("scene", "_01_MainMenu");
        game.Press("New");
        game.Await("scene", "_02_GameWorld");
        game.Await("started", "True");

        var camera = game.Read("camera");
        game.Input("keydown", "w", "sleep", "0.6", "keyup", "w");
        game.Await("camera", place => place != camera, "another place");
        var zoom = game.Read("zoom");
        game.Input("mousemove", "640", "500", "click", "4", "click", "4");
        game.Await("zoom", level => level != zoom, "another one");

        game.Key("Escape");
        game.Await("state", "Paused");
        game.Press("Quit");
        game.Await("dialog", "True");
        game.Press("Ok");
        game.AwaitEnd();
    }
}
