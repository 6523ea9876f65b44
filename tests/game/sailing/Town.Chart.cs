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

static class ChartExtensions
{
    /// <summary>On the screen.</summary>
    public static Rect AreaOf(this WorldMap chart, RectTransform sign)
    {
        var camera = chart.WorldCameraController.Camera;
        return Rect.Between(camera.WorldToScreen(sign.ToWorld(new(sign.Rect.Min, 0))).AsVector2(),
            camera.WorldToScreen(sign.ToWorld(new(sign.Rect.Max, 0))).AsVector2());
    }
}
