/*
 * Goes through the entries of the gamepad's menu in six situations and collects those that have no
 * effect. For each situation it opens the menu, notes the actions, then chooses them one by one,
 * and an entry passes if it is selected afterwards or has changed the tool, the overlay or the
 * view. Everything is put back between entries and between situations, since one that was left
 * over would change the next.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The menu of a gamepad's left shoulder button, whatever goes on in the town.</summary>
public sealed class BuoysAndViewsTests : OneDeviceInTown
{
    static UIManager Ui => GameManager.UIManager!;

    static DPadMenu? Menu => Scenes.FindFirst<DPadMenu>();

    static CameraController View => CameraController.Instance!;

    [Fact]
    public void Every_entry_does_what_it_says_or_is_grey_and_says_why()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad, content: """
            DialogueTreeProperties lesson:
              staging: Lesson
              script: { main: [{ Mate: The chart?, wait: { conditions: [{ kind: OpenCloseWorldMapObjective }] } }, Good.] }
            DialogueTreeProperties offer: { script: { main: [Tea?, Good.] } }
            """);
        _town.Place("drawing_office", (-9, 0), finished: true);
        Dictionary<string, Action> situations = new()
        {
            ["nothing"] = () => { },
            ["a window"] = () => player.Select(Construction.TownheartPosition),
            ["a buoy in hand"] = player.TakeBuoy,
            ["the chart"] = () => player.Tap(PadButton.North),
            ["a talk"] = () => _town.Talk("offer"),
            ["a line that waits"] = () => _town.Talk("lesson"),
        };
        List<string> faults = [];
        foreach (var (situation, begin) in situations)
        {
            begin();
            player.Wait(1);
            player.Tap(PadButton.LeftShoulder);
            // The actions are noted once, because the menu may close after a choice. It is then
            // opened again and the trigger looked up anew by its action.
            foreach (var entry in Menu.Exists() ? Scenes.FindAll<ActionTrigger>().ConvertAll(trigger => trigger.Action!) : [])
            {
                if (!Menu.Exists()) player.Tap(PadButton.LeftShoulder);
                player.GoTo(Scenes.FindAll<ActionTrigger>().Single(trigger => trigger.Action == entry));
                // Moves the view away first; otherwise an entry that brings it back to its usual
                // place would change nothing and count as a fault.
                View.Transform.Position += new Vector3(20, 0, 0);
                var before = (Tool, Overlays.OverlayType, View.Transform.Position);
                player.Tap(PadButton.South);
                player.Wait(1);
                var hasWorked = entry.IsSelected || (Tool, Overlays.OverlayType, View.Transform.Position) != before;
                if (!hasWorked) faults.Add($"{situation}: {entry.Name}");
                GameManager.CursorManager!.Deactivate(cancelled: true);
                Overlays.OverlayType = Overlays.Type.None;
                player.Wait();
            }
            if (Menu.Exists()) player.Tap(PadButton.East);
            Ui.CloseAllPanels();
            GameManager.CursorManager!.Deactivate(cancelled: true);
            // Closing the chart takes time, so the wait is needed just when it was open.
            if (GameManager.WorldMapManager!.TryCloseMap()) player.Wait(1);
            _town.Hear();
            player.Wait();
        }
        Assert.Empty(faults);
    }
}
