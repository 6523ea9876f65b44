using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>A figure on the chart can be read whole, wherever a planned course leads.</summary>
public sealed class ChartFiguresTests
{
    [Theory]
    [InlineData(1920, 1080, 0.2f)]
    [InlineData(1280, 720, 0.5f)]
    [InlineData(640, 360, 0.2f)]
    public void No_cost_and_no_distance_lies_under_a_board_or_on_another(int width, int height, float zoom)
    {
        Screen.Set(new(width, height));
        using var town = Town.Start(drifters: 0);
        foreach (var place in new[] { (900, 100), (-800, 400), (100, -1200), (200, 1000) })
            town.Landmark("castaway_raft", place).SetBearingActive(true);
        town.OpenChart();
        var (view, canvas) = (town.Chart.WorldCameraController, Scenes.FindFirst<WorldMapCanvas>()!);
        var total = (RectTransform)canvas.SceneObject.Find("Cost/Tip")!.Transform;
        view.ZoomController.SetZoom(zoom, overwriteDesiredZoom: true);
        town.Run(0.5f);
        var faults = new List<string>();
        for (var x = 0.05f; x < 1; x += 0.12f)
            for (var y = 0.1f; y < 1; y += 0.1f)
            {
                var place = Screen.Size * new Vector2(x, y);
                if (canvas.IsUnderBoard(new(place, default))) continue;
                Assert.True(view.Camera.ScreenToRay(place).HitsHeight(0, out var end));
                end -= town.Chart.Townheart.Position;
                town.ClickOnChart(end.X, end.Z);
                Inspect($"Course to {x:F2} {y:F2}");
            }
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        void Inspect(string course)
        {
            var areas = town.Chart.ShownFigures.Append(total).Select(figure => view.ReturnScreenArea(figure).Grow(-1)).ToList();
            for (var i = 0; i < areas.Count; i++)
            {
                if (canvas.IsUnderBoard(areas[i])) faults.Add($"{course}: {areas[i]} lies under a board");
                if (areas.Take(i).Any(areas[i].Overlaps)) faults.Add($"{course}: {areas[i]} lies on another figure");
            }
        }
    }
}
