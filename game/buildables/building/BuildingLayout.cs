namespace WrackleGame;

/// <summary>
/// Fits a building's template to the size in its definition when content is loaded: the box that the pointer hits, the node
/// markers that let drifters in, the builders' places and the height of the alert icon.
/// </summary>
public sealed class BuildingLayout : Component
{
    public enum MarkerPattern
    {
        /// <summary>Drifters come as far as the door, in the middle of the front.</summary>
        Door,
        /// <summary>They walk all along the rim, where other things dock.</summary>
        Rim,
        Middle,
        /// <summary>The building makes its own markers.</summary>
        None,
    }

    public const float DeckHeight = 0.6f;
    const float EdgeDistance = 0.5f;

    [Authored] MarkerPattern _markers;
    /// <summary>From the water to the roof.</summary>
    [Authored] float _height = 4;
    [Authored] HierarchicalNodeMarker _primaryMarker = null!;
    [Authored] BoxCollider _collider = null!;
    [Authored] Transform? _icons;

    bool _isApplied;

    public void Apply(BuildableProperties properties)
    {
        if (_isApplied) return;
        _isApplied = true;
        var (width, depth) = (properties.Width, properties.Depth);
        _collider.Size = new(2 * width, _height, 2 * depth);
        _collider.Center = new(0, _height / 2, 0);
        if (_icons.Exists()) _icons.LocalPosition = new(0, _height + 1, 0);
        PlaceMarkers(width - EdgeDistance, depth - EdgeDistance);
        var slots = properties.Prefab.BuildSlots;
        if (slots.Slots.Length == 0) slots.Slots = MakeBuildSlots(width - EdgeDistance, depth - EdgeDistance);
    }

    void PlaceMarkers(float x, float z)
    {
        var primary = _primaryMarker.Transform;
        primary.LocalPosition = new(0, DeckHeight, 0);
        IEnumerable<Vector2> places = _markers switch
        {
            MarkerPattern.Door => [new(0, z)],
            MarkerPattern.Rim => AlongRim(x, z),
            MarkerPattern.Middle => [Vector2.Zero],
            _ => [],
        };
        // The primary marker encloses its children.
        _primaryMarker.Range = Math.Max(_primaryMarker.Range, new Vector2(x, z).Length() + 2);
        foreach (var place in places)
        {
            var marker = SceneObject.Inert($"Marker{primary.ChildCount}");
            marker.Add<HierarchicalNodeMarker>();
            marker.Transform.SetParent(primary, keepWorld: false);
            marker.Transform.LocalPosition = place.Vector3TopDown(0);
        }
    }

    static IEnumerable<Vector2> AlongRim(float x, float z)
    {
        for (var along = -x; along < x; along++) yield return new(along, z);
        for (var along = z; along > -z; along--) yield return new(x, along);
        for (var along = x; along > -x; along--) yield return new(along, -z);
        for (var along = -z; along < z; along++) yield return new(-x, along);
    }

    // All along the front, facing the work: that is where the builders arrive and leave.
    static BuildSlot[] MakeBuildSlots(float x, float z) =>
        [MakeSlot(0, 0, z), MakeSlot(0.35f, x / 2, z), MakeSlot(0.7f, -x / 2, z)];

    static BuildSlot MakeSlot(float threshold, float x, float z) =>
        new() { Threshold = threshold, TransformData = new(new(x, DeckHeight, z), new(0, 180, 0), Vector3.One) };
}
