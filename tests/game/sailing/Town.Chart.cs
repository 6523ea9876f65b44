using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

// The sea chart, worked with keys and the mouse.
public sealed partial class Town
{
    public WorldMap Chart => WorldMapManager.WorldMap!;

    /// <summary>In the world, where the town was when the chart last closed.</summary>
    public Vector3 Position => World.TownheartWorldPosition;

    public float Energy => HeartGrid.ReturnStorageEnergy();

    public void LeaveEnergy(float energy) => HeartGrid.RequestStorageEnergy(Energy - energy);

    public void OpenChart()
    {
        Game.Tap(Key.M);
        Run(1);
        Assert.True(Chart.IsOpen);
    }

    public void CloseChart()
    {
        Game.Tap(Key.M);
        Run(1);
        Assert.False(Chart.IsOpen);
    }

    /// <summary>At a wreck 200 metres west of the town, and at a buoy 60 metres east of it.</summary>
    public void WorkOnBothSides()
    {
        Boat();
        var wreck = Landmark("ship_wreck", (-200, 0));
        this.Tick(wreck, wreck.Action<LandmarkActionSalvage>().Categories[0]);
        Patch("wood_drift", (60, 0));
        Mark((60, 0));
    }

    /// <summary>Turns the wheel, notch by notch, until the town view is back.</summary>
    public void ZoomIntoChart()
    {
        for (var notches = 0; notches < 40 && Chart.IsOpen; notches++)
        {
            Devices.Post(new MouseWheel(new(0, 1), Mouse.Position));
            Run(0.5f);
        }
        Run(1);
        Assert.False(Chart.IsOpen);
    }

    /// <summary>Holds keys, then lets the town coast to a stop.</summary>
    public void Steer(float seconds, params Key[] keys)
    {
        foreach (var key in keys) Devices.Post(new KeyEvent(key, true));
        Run(seconds);
        foreach (var key in keys) Devices.Post(new KeyEvent(key, false));
        Run(3);
    }

    /// <summary>Moves the mouse to a place so far from the town's piece.</summary>
    public void PointOnChart(float x, float z)
    {
        var onScreen = Chart.WorldCameraController.Camera.WorldToScreen(Chart.Townheart.Position + new Vector3(x, 0, z));
        Devices.Post(new MouseMoved(new(onScreen.X, onScreen.Y), Vector2.One));
        Game.Step();
    }

    public void ClickOnChart(float x, float z)
    {
        PointOnChart(x, z);
        Devices.Post(new MouseButtonEvent(MouseButton.Left, true, Mouse.Position));
        Devices.Post(new MouseButtonEvent(MouseButton.Left, false, Mouse.Position));
        Run(1);
    }

    /// <summary>Begins the planned course.</summary>
    public void SetSail() => Game.Click(Scenes.FindFirst<MovementEventButton>()!);

    /// <summary>Runs until the course that is being sailed has ended.</summary>
    public void Arrive(float maxSeconds = 30) => RunUntil(() => !Chart.Townheart.IsMoving, maxSeconds);

    public float FogAt(Vector3 position) => Chart.Tiles
        .Single(tile => tile.WorldTile.WorldBounds.Contains(position.Vector2TopDown()))
        .FogOfWar.ReturnAlpha(position.Vector2TopDown());
}
