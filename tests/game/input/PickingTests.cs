/*
 * Tests which thing a ray or a screen point picks when several lie close together or behind each
 * other. Each test places a building in a fresh town, lets it run briefly, and then asks Picking
 * directly or goes through the CursorManager.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class PickingTests
{
    [Theory]
    [InlineData(4, "town_heart"), InlineData(6.5f, "crate_stack")]
    public void The_pointer_looks_through_the_air_above_the_heart_at_its_neighbour(float deckX, string expected)
    {
        using var town = Town.Start(drifters: 0);
        Models.Open(Path.Combine(Content.Folder, "models"));
        town.Place("crate_stack", at: (7, 0), finished: true);
        // The heart was made before there were meshes.
        town.Heart.GetInChildren<ModelView>()!.Model = Models.Get("town_heart");
        town.Run(0.2f);

        var eye = new Vector3(1, 8, 1.5f);
        // The ray starts at x = 1 and comes down to the deck at deckX. At 4 it lands on the heart,
        // and at 6.5 on the crates around x = 7, although it first crosses the air above the
        // heart.
        var ray = new Ray(eye, Numbers.Direction(new Vector3(deckX, BuildingLayout.DeckHeight, eye.Z) - eye));
        var link = Picking.Find(ray, CursorManager.Reach, (int)WorldLayers.Selection);
        Assert.Equal(expected, link!.GetInParents<Buildable>()!.Properties.AssetName);
    }

    [Fact]
    public void Pointing_at_an_alert_is_pointing_at_its_building()
    {
        using var town = Town.Start(drifters: 0);
        var store = town.Place("crate_stack", at: (7, 0), finished: true);
        store.SetMalfunction(BuildableSettings.Current.ErrorNoEnergyProperties, holds: true);
        town.Run(0.2f);

        var sign = store.GetInChildren<WorldIcon>()!.Transform.Position;
        var ray = new Ray(sign with { Z = sign.Z + 20 }, -Vector3.UnitZ);
        // The cursor's own mask, so the alert is picked on the same layers as in play.
        var layers = (int)GameManager.CursorManager!.Settings.SelectionMask;
        Assert.Same(store, Picking.Find(ray, CursorManager.Reach, layers)!.GetInParents<Buildable>());
    }

    [Theory]
    [InlineData(-3, ObjectType.Buildable), InlineData(3, ObjectType.CommunityMember)]
    public void An_alert_hides_whoever_passes_behind_it_and_nobody_in_front_of_it(float nearer, ObjectType expected)
    {
        using var town = Town.Start(drifters: 1);
        var store = town.Place("crate_stack", at: (7, 0), finished: true);
        store.SetMalfunction(BuildableSettings.Current.ErrorNoEnergyProperties, holds: true);
        town.Run(0.2f);

        var camera = CameraController.MainCamera!;
        var sign = store.GetInChildren<WorldIcon>()!.Transform.Position;
        var passer = town.Drifters[0].Transform;
        // Puts the drifter on the line from the sign to the camera: 3 is three units in front of
        // the sign, -3 three behind. He stands one unit lower, so the line meets him above his
        // feet. The town doesn't run again before the pick, so he can't walk off.
        passer.Position = sign + Numbers.Direction(camera.Transform.Position - sign) * nearer - Vector3.UnitY;
        var place = camera.WorldToScreen(sign);
        Assert.Equal(expected, GameManager.CursorManager!.FindSelectionLink(new(place.X, place.Y))!.Type);
    }
}
