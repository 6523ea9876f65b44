/*
 * Checks who holds the camera while signs, notices, portraits and talks pull at it. The first two
 * tests start from StartWithLesson, which leaves the mate's dialogue open and a raft in the water.
 * Lead then moves the view in one of several ways, and real input must still move it back. The
 * other tests watch the view follow a drifter, and use View, the one camera controller they share.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Signs, notices and talks lead the view somewhere. Then it is the player's again, whoever still talks.</summary>
public sealed class LedViewTests
{
    static CameraController View => CameraController.Instance!;

    /// <summary>The mate waits for a click while a castaway drifts beside the town.</summary>
    static Town StartWithLesson(out LandmarkBehaviour raft)
    {
        // The raft's behaviour is read from the landmark last, after the shift and the talk have
        // begun. The caller gets a town with an open dialogue and has to dispose of it.
        var town = Town.Start(drifters: 2);
        var place = town.Landmark(null, (50, 0));
        place.SetActorDescriptor(Assets.Get<AgentProfile>("otto").GetDescriptor(), null,
            Assets.Get<LandmarkBehaviour>("castaway_raft"));
        town.Shift(1);
        town.Talk("bed_and_board");
        raft = place.LandmarkBehaviour!;
        return town;
    }

    static void Lead(Town town, LandmarkBehaviour raft, string way)
    {
        // Looked up before the switch, so each way needs exactly one sign for the raft, even those
        // that don't use it.
        var sign = Scenes.FindAll<LandmarkNotification>().Single(each => each.LandmarkBehaviour == raft);
        // A way without a case here would leave the view alone, and the test would pass without
        // testing anything. Give each new InlineData its case.
        switch (way)
        {
            case "sign":
                sign.FocusCameraOnLandmark();
                break;
            case "sign, twice":
                sign.FocusCameraOnLandmark();
                sign.FocusCameraOnLandmark();
                break;
            case "notice":
                new LandmarkObjectOfInterest(raft).NotificationLeftClick();
                break;
            case "portrait":
                View.Lock(town.Drifters[0].SceneObject, 0);
                break;
            case "sign, then the chart":
                sign.FocusCameraOnLandmark();
                town.OpenChart();
                town.CloseChart();
                break;
            case "somebody who is gone":
                // The lock gets 0.3 seconds to take hold before its target is destroyed under it.
                // The view must then come free without anyone releasing it.
                View.CinematicLock(raft.Landmark!.Transform, 0, CameraController.TargetFocusOrientationType.FaceTarget);
                town.Run(0.3f);
                raft.DestroyLandmark();
                town.Run(2);
                break;
        }
    }

    [Theory]
    [InlineData("sign")]
    [InlineData("sign, twice")]
    [InlineData("notice")]
    [InlineData("portrait")]
    [InlineData("sign, then the chart")]
    [InlineData("somebody who is gone")]
    public void While_a_line_waits_the_player_moves_the_view_wherever_it_was_led(string way)
    {
        using var town = StartWithLesson(out var raft);
        Lead(town, raft, way);
        town.Run(1.5f);
        // The mate must still be waiting here. Had the talk ended, the view might be free for that
        // reason alone and the rest would prove nothing.
        Assert.Equal("bed_and_board", town.Box.CurrentDialogue?.DialogueProperties.Name);

        // Taken after the lead has had 1.5 seconds, so that the changes measured below come from
        // the player's input.
        var (place, zoom) = (View.Transform.Position, View.DesiredZoomLevel);
        // The pointer goes to the spot where the wheel then turns.
        Devices.Post(new MouseMoved(new(640, 250), Vector2.One));
        Devices.Post(new MouseWheel(new(0, -3), new(640, 250)));
        town.Run(1);
        Assert.True(View.DesiredZoomLevel > zoom, "The wheel does nothing");
        Devices.Post(new KeyEvent(Key.S, true));
        town.Run(0.5f);
        Devices.Post(new KeyEvent(Key.S, false));
        Assert.True(Vector3.Distance(place, View.Transform.Position) > 1, "The keys do nothing");
        town.Game.Tap(Key.Home);
        town.Run(1.5f);
        // An open panel takes its share of the picture.
        Assert.True(View.Transform.Position.IsInRange(default, 20), "The way home does nothing");
    }

    /// <summary>
    /// The castaway is chosen while the mate's line is still open, so his own talk has to wait. The
    /// flag is also the expected result: the view goes to him and his panel opens only if he is
    /// still selected when his turn comes.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_castaway_who_is_clicked_is_heard_after_the_mate_and_seen_if_he_is_still_wanted(bool isStillSelected)
    {
        using var town = StartWithLesson(out var raft);
        Selector.Select(raft.Landmark!.SelectionLink!);
        town.Run(1);
        if (!isStillSelected) Selector.DeselectAll();
        town.Box.DialogueClick();
        town.Box.DialogueClick();
        // Goes on as soon as the castaway speaks, and then gives the view time to arrive or to
        // stay.
        town.RunUntil(() => town.Box.SpeakerName == "Otto Finch", 10);
        town.Run(1.5f);
        Assert.Equal(isStillSelected, View.Transform.Position.IsInRangeXZ(raft.Landmark!.Transform.Position, 20));

        town.Hear("Back shortly.");
        town.Run(1.5f);
        Assert.Equal(isStillSelected, GameManager.UIManager!.IsPanelOpen(PanelID.LandmarkPanel));
        // Selected or not, the player must have the view back once the castaway has been heard.
        Assert.True(View.ReturnHandleInput());
    }

    /// <summary>
    /// Tab starts the following, choosing a building ends it, and a click on the drifter's notice
    /// starts it again.
    /// </summary>
    [Fact]
    public void The_view_follows_a_drifter_until_something_else_is_chosen()
    {
        using var town = Town.Start(drifters: 1);
        var store = town.Place("crate_stack", at: (7, 0), finished: true);
        var drifter = town.Drifters[0];
        town.Game.Tap(Key.Tab);
        Assert.True(IsFollowed());
        Selector.Select(store.SceneObject, ObjectType.Buildable, playSelectionSound: false);
        Assert.False(IsFollowed());
        new DefaultObjectOfInterest(drifter.SceneObject, ObjectType.CommunityMember).NotificationLeftClick();
        Assert.True(IsFollowed());

        bool IsFollowed()
        {
            // After a pause to settle, the drifter is pushed 5 units and the game makes a single
            // step. A view that follows covers more than 4 of them at once, while one that rests
            // or only glides slowly after him does not.
            town.Run(1.5f);
            var before = View.Transform.Position;
            drifter.Transform.Position += 5 * Vector3.UnitZ;
            town.Game.Step();
            return Vector3.Distance(before, View.Transform.Position) > 4;
        }
    }

    [Fact]
    public void The_view_follows_a_drifter_over_the_roofs()
    {
        using var town = Town.Start(drifters: 1);
        // Opened before the tower is placed, so that the tower has meshes whose height can be
        // measured.
        Models.Open(Path.Combine(Content.Folder, "models"));
        var tallest = town.Place("watchtower", at: (0, 14), finished: true);
        View.Lock(town.Drifters[0].SceneObject, 0);
        town.Run(1);
        // A roof right below the camera would fill the picture too.
        var free = tallest.GetInChildren<ModelView>()!.Meshes.Max(mesh => mesh.Bounds.Max.Y) + 2;
        // With a highest roof at 12 the camera must be between 14 and 50 high. The upper limit
        // catches a view that clears the roofs by flying far off.
        Assert.InRange(CameraController.MainCameraPosition.Y, free, 50);
    }
}
