using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class OverlayTests
{
    [Fact]
    public void A_building_shows_its_number_only_under_weight_and_beauty_and_the_town_pales()
    {
        using var town = Town.Start(drifters: 0);
        var label = town.Heart.GetInChildren<OverlayScore>(includeInactive: true)!.GetInChildren<Label>(includeInactive: true)!;
        Show("weight_overlay");
        Assert.True(label.IsActiveAndEnabled);
        Assert.Equal($"{MathF.Round(town.Heart.ReturnWeight())}", label.Text);
        Assert.True(Grading.Now.Saturation < 1);

        Show("beauty_overlay");
        Assert.Equal($"{town.Heart.ReturnBeautyScore()}", label.Text.TrimStart('+'));

        Show("energy_overlay");
        Assert.False(label.IsActiveAndEnabled);
        Show("no_overlay");
        Assert.Equal(Grading.Plain, Grading.Now);

        void Show(string action)
        {
            Assets.Get<OverlayAction>(action).Trigger();
            town.Run(0.5f);
        }
    }

    [Fact]
    public void Noughts_are_shown_while_no_building_adds_any_beauty()
    {
        using var town = Town.Start(drifters: 0);
        var plate = town.Heart.GetInChildren<OverlayScore>(includeInactive: true)!.SceneObject.Find("Plate")!;
        Overlays.OverlayType = Overlays.Type.Beauty;
        town.Run(0.2f);
        Assert.Equal((true, "0"), (plate.ActiveInHierarchy, plate.GetInChildren<Label>()!.Text));
        town.Place("house", at: (12, 0), finished: true);
        town.Run(0.2f);
        Assert.False(plate.ActiveInHierarchy);
    }

    [Fact]
    public void An_overlay_that_needs_a_building_opens_with_the_first_one()
    {
        using var town = Town.Start(drifters: 0, content: """
            AnyBuildableRequirement has_store: { buildables: [general_store] }
            OverlayAction stores: { overlay: Energy, requirments: [has_store] }
            """);
        var action = Assets.Get<OverlayAction>("stores");
        Assert.False(action.IsInteractable);
        town.Place("general_store", at: (12, 0), finished: true);
        Assert.True(action.IsInteractable);
    }

    [Fact]
    public void A_polygon_is_filled_as_a_fan_in_its_own_space()
    {
        using var game = new Headless();
        var filler = new SceneObject("Island").Add<PolygonMeshRenderer>();
        filler.Transform.Position = new(10, 0, 0);
        var mesh = filler.GenerateMesh([new(10, 0), new(10, 3), new(13, 0)]);
        Assert.Equal([0u, 1, 3, 1, 2, 3, 2, 0, 3], mesh.Indices);
        Assert.True(mesh.Vertices[3].Position.Near(new Vector3(1, 0.01f, 1)));
    }
}
