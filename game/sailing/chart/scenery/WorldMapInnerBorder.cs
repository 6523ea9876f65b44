/*
 * Lays a bar along one side of the given bounds and sets numbered markers at multiples of the
 * interval. Each call works everything out anew but reuses the markers of earlier calls.
 */
namespace WrackleGame;

/// <summary>One side of the chart's margin, with its scale and the distances along it.</summary>
public sealed class WorldMapInnerBorder : Component
{
    /// <summary>Its +z points away from the chart.</summary>
    [Authored] Transform _bar = null!;
    [Authored] float _width = 120;
    [Authored] float _distanceMarkerInterval = 500;
    [Authored] SceneObject _distanceMarkerPrefab = null!;

    /// <summary>
    /// Grows as needed; markers left over are switched off and kept.
    /// </summary>
    readonly List<SceneObject> _distanceMarkers = [];

    public void UpdateWorldBounds(Rect bounds, WorldMapBorder.Sides side, float markerLabelOffset)
    {
        var turn = Angles.FromEuler(0, 90 * (int)side, 0);
        var outwards = Vector3.Transform(Vector3.UnitZ, turn).Vector2TopDown();
        // Half the bar's width beyond the edge: for bounds 3000 wide and a bar of 120, 1560 from
        // the centre.
        var middle = bounds.Center + outwards * (bounds.Size + new Vector2(_width)) / 2;
        var runsAlongX = side is WorldMapBorder.Sides.North or WorldMapBorder.Sides.South;
        var (from, to) = runsAlongX ? (bounds.X, bounds.Max.X) : (bounds.Y, bounds.Max.Y);
        _bar.SetLocalPose(middle.Vector3TopDown(_bar.LocalPosition.Y), turn);
        // North and south are longer by a width at each end, which fills the corners.
        _bar.LocalScale = new(to - from + (runsAlongX ? 2 * _width : 0), 1, _width);

        var (count, interval) = (0, _distanceMarkerInterval);
        // Starts at the first multiple past the edge: from 0 to 1600 gives 500, 1000 and 1500.
        for (var at = interval * (MathF.Floor(from / interval) + 1); at < to; at += interval)
        {
            if (count == _distanceMarkers.Count) _distanceMarkers.Add(_distanceMarkerPrefab.InstantiateOnMap(Transform));
            var marker = _distanceMarkers[count++];
            marker.Transform.Position = runsAlongX ? new(at, 0, middle.Y) : new(middle.X, 0, at);
            // Rounded up to a full interval: 500 with an offset of 1200 reads 2000.
            var distance = interval * MathF.Ceiling((at + markerLabelOffset) / interval);
            // A reused marker may still be switched off here, as the last loop turns it on.
            marker.GetInChildren<Label>(includeInactive: true)!.Text = $"{Numbers.RoundToInt(distance)}";
        }
        for (var i = 0; i < _distanceMarkers.Count; i++) _distanceMarkers[i].SetActive(i < count);
    }
}
