using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>
/// Plays the building tools with the mouse. Places are on the water; the heart's edges lie at x = ±5 and z = ±4.
/// </summary>
sealed class BuildingHands(Town town) : ToolHands(town.Game)
{
    public static CursorProperties? Tool => GameManager.CursorManager!.Properties;

    public static LineConstructionCursorProperties Line => (LineConstructionCursorProperties)Tool!;

    public static ConstructionPreview Preview => ((SingleConstructionCursorProperties)Tool!).Preview!;

    /// <summary>Two clicks with the walkway tool; gives the newest walkway.</summary>
    public WalkwaySegment Lay((float X, float Z) from, (float X, float Z) to)
    {
        if (Tool is not LineConstructionCursorProperties) Take("walkway");
        Click(from.X, from.Z);
        Click(to.X, to.Z);
        return town.Community.WalkwaySegments[^1];
    }

    /// <summary>Lifts a building as the architect and sets it down elsewhere, or leaves it in the store.</summary>
    public void Rearrange(Buildable building, (float X, float Z)? to)
    {
        Assert.True(GameManager.UIManager!.DisplayPanel(PanelID.ArchitectBottomBar));
        town.Run(0.3f);
        Click(building.Transform.Position.X, building.Transform.Position.Z, 2);
        if (to is { } place) Click(place.X, place.Z);
        LetTimeRun();
        town.Run(1);
        Assert.Equal(to is null, SingleConstructionPreviewStrategy.IsParked(building));
    }

    /// <summary>Leaves the architect's plan as it is, finished or not.</summary>
    public void LetTimeRun(GameSpeed speed = GameSpeed.One)
    {
        GameSpeedManager.SetGameSpeed(speed, sendEvent: true);
        town.Game.Step();
        if (!PopUpDialog.CanPopup) PopUpDialog.Instance!.AnswerDialog(true);
    }

    public static void AssertAt(float x, float z, Vector3 position) =>
        Assert.True(position.IsInRangeXZ(new(x, 0, z), 0.02f), $"Expected ({x}, {z}), found {position}");
}
