using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>
/// Plays the building tools with the mouse. Places are on the water; the heart's edges lie at x = ±5 and z = ±4.
/// </summary>
sealed class BuildingHands(Town town)
{
    public static CursorProperties? Tool => GameManager.CursorManager!.Properties;

    public static LineConstructionCursorProperties Line => (LineConstructionCursorProperties)Tool!;

    public static ConstructionPreview Preview => ((SingleConstructionCursorProperties)Tool!).Preview!;

    public void Take(string placeable)
    {
        Assets.Get<PlaceableProperties>(placeable).ActivateCursor(null);
        town.Game.Step();
    }

    /// <summary>Brings the place to the middle of the screen, where no panel lies, and points at it.</summary>
    public void Point(float x, float z, float y = 0)
    {
        var rig = CameraController.Instance!.Transform;
        rig.Position = new(x, rig.Position.Y, z);
        town.Game.Step();
        var onScreen = CameraController.MainCamera!.WorldToScreen(new(x, y, z));
        var to = new Vector2(onScreen.X, onScreen.Y);
        Devices.Post(new MouseMoved(to, to - Mouse.Position));
        town.Game.Step();
    }

    public void Click(float x, float z, float y = 0)
    {
        Point(x, z, y);
        Press(MouseButton.Left);
    }

    public void Press(MouseButton button)
    {
        foreach (var isDown in (bool[])[true, false])
        {
            Devices.Post(new MouseButtonEvent(button, isDown, Mouse.Position));
            town.Game.Step();
        }
    }

    public void Hold(Key key, bool isDown = true)
    {
        Devices.Post(new KeyEvent(key, isDown));
        town.Game.Step();
    }

    /// <summary>Two clicks with the walkway tool; gives the newest walkway.</summary>
    public WalkwaySegment Lay((float X, float Z) from, (float X, float Z) to)
    {
        if (Tool is not LineConstructionCursorProperties) Take("walkway");
        Click(from.X, from.Z);
        Click(to.X, to.Z);
        return town.Community.WalkwaySegments[^1];
    }

    public static void AssertAt(float x, float z, Vector3 position) =>
        Assert.True(position.IsInRangeXZ(new(x, 0, z), 0.02f), $"Expected ({x}, {z}), found {position}");
}
