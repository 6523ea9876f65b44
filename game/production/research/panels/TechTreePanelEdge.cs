namespace WrackleGame;

/// <summary>
/// The line from a node to one that needs it. It keeps to the rows, and swings over in a gap between two columns.
/// </summary>
public sealed class TechTreePanelEdge : UiElement
{
    /// <summary>In the order in which they lie on each other.</summary>
    public enum EdgeStates { Locked, Researched, Wanted }

    const int BendSegments = 12;

    /// <summary>A stroke along x, as thick as the line.</summary>
    [Authored] Image _segmentPrefab = null!;
    [Authored] Ink _locked = null!, _researched = null!, _wanted = null!;

    readonly List<Image> _visualElements = [];

    public TechTreePanelNode StartNode { get; private set; } = null!;
    public TechTreePanelNode EndNode { get; private set; } = null!;
    public Vector2 Vector => EndNode.EdgeEnd - StartNode.EdgeStart;
    public EdgeStates State { get; private set; }

    /// <summary>The corners of its way, in the container's coordinates.</summary>
    public List<Vector2> Points { get; } = [];

    public void Initialize(TechTreePanelNode start, TechTreePanelNode end, bool bendsAtStart)
    {
        (StartNode, EndNode) = (start, end);
        var (from, to) = (start.EdgeStart, end.EdgeEnd);
        Points.Add(from);
        if (!from.Y.Near(to.Y)) AddBend(new(bendsAtStart ? from.X : to.X - start.Gap, from.Y), new(start.Gap, Vector.Y));
        Points.Add(to);
        for (var i = 1; i < Points.Count; i++) AddSegment(Points[i - 1], Points[i]);
    }

    public void ShowState(bool leadsToChosen)
    {
        State = StartNode.Node.IsUnlocked() ? EdgeStates.Researched : leadsToChosen ? EdgeStates.Wanted : EdgeStates.Locked;
        var ink = State switch { EdgeStates.Researched => _researched, EdgeStates.Wanted => _wanted, _ => _locked };
        foreach (var segment in _visualElements) segment.Ink = ink;
    }

    // A cubic curve that leaves and arrives level.
    void AddBend(Vector2 from, Vector2 way)
    {
        for (var i = 0; i <= BendSegments; i++)
        {
            var t = (float)i / BendSegments;
            var across = t * t * (3 - 2 * t);
            Points.Add(from + way * new Vector2(1.8f * t * (1 - t) * (1 - 2 * t) + across, across));
        }
    }

    void AddSegment(Vector2 from, Vector2 to)
    {
        if (from.Near(to)) return;
        var segment = _segmentPrefab.Instantiate(Transform);
        var (way, rect) = (to - from, segment.RectTransform);
        // Its round ends reach over the corners, which closes the joints.
        rect.Size = new(way.Length() + rect.Height, rect.Height);
        rect.AnchoredPosition = (from + to) / 2;
        rect.LocalRotation = Angles.FromEuler(0, 0, float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)));
        _visualElements.Add(segment);
    }
}
