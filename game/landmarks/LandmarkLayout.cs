namespace WrackleGame;

/// <summary>
/// Fits a landmark's template to its model: the outline, the moorings and the places where drifters work, wait and look out are
/// all read from the model's anchors.
/// </summary>
public sealed class LandmarkLayout : Component, IChecked
{
    const float CircleMargin = 3, ScoutMargin = 15, ShoreHeight = 2.5f;

    [Authored] ModelView _model = null!;
    /// <summary>What the pointer hits.</summary>
    [Authored] ConvexCollider _collider = null!;
    /// <summary>From the water to its top.</summary>
    [Authored] float _height = 8;
    /// <summary>The open water between its outline and the spot that boats steer for.</summary>
    [Authored] float _seaRoom = 5.5f;

    bool _isApplied;

    public ModelView Model => _model;

    /// <summary>Only the first call does anything.</summary>
    public Landmark Apply()
    {
        var landmark = Get<Landmark>()!;
        if (_isApplied) return landmark;
        _isApplied = true;
        var corners = _model.Anchors("outline");
        landmark.Footprint.SetVertices(corners);
        var radius = landmark.ReturnClearanceRadius();
        landmark.SetRadii(circle: radius + CircleMargin, scout: radius + ScoutMargin);
        var shore = corners.ConvertAll(corner => corner.Position.Leveled());
        _collider.Points = [.. shore, .. shore.Select(point => point.SetY(ShoreHeight)), new(0, _height, 0)];
        foreach (var (part, name) in ReturnParts())
        {
            var anchor = _model.Find(name)!;
            (part.Position, part.Rotation) = (anchor.Position, anchor.Rotation);
        }
        foreach (var point in GetAllInChildren<LandmarkMooringPoint>()) PlaceApproach(point, landmark.Footprint);
        return landmark;
    }

    public IEnumerable<string> FindFaults()
    {
        // The template that all others start from shows nothing.
        if (_model.ModelName.Length == 0) yield break;
        var lacks = $"the model '{_model.ModelName}' lacks";
        if (_model.Anchors("outline").Count < 3) yield return $"{lacks} an outline";
        foreach (var (_, name) in ReturnParts())
            if (!_model.Find(name).Exists()) yield return $"{lacks} the anchor '{name}'";
        if (GetInChildren<LandmarkLookout>().Exists() && (!_model.Find("gallery").Exists() || _model.Anchors("step").Count == 0))
            yield return $"{lacks} the anchors 'step' and 'gallery' of a tower";
        foreach (var group in GetAllInChildren<LandmarkSalvageable>().Select(heap => heap.Category?.Name ?? ""))
            if (!_model.Layout.HasVariant(group, HeapVisual.Half)) yield return $"{lacks} the variants of '{group}'";
    }

    /// <summary>Everything that stands at an anchor, with the anchor's name.</summary>
    IEnumerable<(Transform Part, string Anchor)> ReturnParts()
    {
        foreach (var (index, point) in GetAllInChildren<LandmarkMooringPoint>().Index())
        {
            yield return (point.Transform, $"mooring_{index + 1}");
            yield return (point.Landing, $"landing_{index + 1}");
        }
        foreach (var heap in GetAllInChildren<LandmarkSalvageable>())
            yield return (heap.Transform, $"work_{heap.Category?.Name}");
        foreach (var lookout in GetAllInChildren<LandmarkLookout>()) yield return (lookout.Transform, "lookout");
        // A single anchor bears no number.
        var isAlone = _model.Find("wait").Exists();
        foreach (var (index, spot) in GetAllInChildren<LandmarkRescueable>().Index())
            yield return (spot.Transform, isAlone && index == 0 ? "wait" : $"wait_{index + 1}");
    }

    void PlaceApproach(LandmarkMooringPoint point, Polygon outline)
    {
        var berth = point.Transform.Position;
        var seawards = (berth - point.Landing.Position).Leveled().Direction();
        var approach = berth;
        for (var step = 0; step < 4 * _seaRoom && outline.ReturnPointIsOverlapping(approach.Vector2TopDown(), _seaRoom); step++)
            approach += seawards / 2;
        point.MooringTarget.Transform.Position = point.EntranceTransform.Position = approach;
        point.RopeAttachmentTransform.Position = point.Landing.Position;
    }
}
