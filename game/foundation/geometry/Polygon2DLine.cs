namespace WrackleGame;

/// <summary>One side of a polygon: where it starts and how it runs to its end.</summary>
public readonly record struct Polygon2DLine
{
    public Polygon2DLine(Vector2 pointA, Vector2 pointB) => (Point, Vector) = (pointA, pointB - pointA);

    public Vector2 Point { get; }
    public Vector2 Vector { get; }
    public Vector2 End => Point + Vector;

    /// <summary>The unit vector to the left of the side; it points out of a polygon whose corners run clockwise.</summary>
    public Vector2 Normal => Vector.ReturnPerpendicularVector().Direction();

    /// <summary>The foot of the point on the endless line through the side.</summary>
    public Vector2 ReturnProjection(Vector2 point)
    {
        var direction = Vector.Direction();
        return Point + direction * Vector2.Dot(direction, point - Point);
    }

    /// <summary>The foot of the point, when it lies on the side or nearly at its ends.</summary>
    public bool TryReturnProjectionInBounds(Vector2 point, out Vector2 projection)
    {
        var direction = Vector.Direction();
        var way = Vector2.Dot(direction, point - Point);
        var length = Vector.Length();
        var isOnSide = way > 0 && way < length || way.Near(0) || way.Near(length);
        projection = isOnSide ? Point + direction * way : Vector2.Zero;
        return isOnSide;
    }

    public Vector2 ReturnClosesPointOnLineSegment(Vector2 point)
    {
        var direction = Vector.Direction();
        return Point + direction * Math.Clamp(Vector2.Dot(direction, point - Point), 0, Vector.Length());
    }

    /// <summary>Where the endless lines through both sides meet; parallel ones don't.</summary>
    public bool TryReturnIntersection(Polygon2DLine other, out Vector2 intersection)
    {
        var meets = TryMeet(other, out var t);
        intersection = meets ? Point + Vector * t : Vector2.Zero;
        return meets;
    }

    /// <summary>Where the two sides meet: the ends of this one count, those of the other don't.</summary>
    public bool TryReturnIntersectionOnLine(Polygon2DLine other, out Vector2 intersection)
    {
        intersection = Vector2.Zero;
        if (!TryMeet(other, out var t) || t < 0 || t > 1) return false;
        intersection = Point + Vector * t;
        var onOther = intersection - other.Point;
        return Vector2.Dot(other.Vector, onOther) > 0 && onOther.LengthSquared() < other.Vector.LengthSquared();
    }

    /// <summary>The rectangle between two opposite corners of the side after it grew by the margin in all directions.</summary>
    public Rect ReturnMarginRect(float margin)
    {
        var along = Vector.Direction() * margin;
        var across = new Vector2(along.Y, -along.X);
        return Rect.Between(Point - along + across, End + along - across);
    }

    /// <summary>How far along this side, in its lengths, the lines meet.</summary>
    bool TryMeet(Polygon2DLine other, out float t)
    {
        var cross = Vector.Cross(other.Vector);
        t = cross.Near(0) ? 0 : (other.Point - Point).Cross(other.Vector) / cross;
        return !cross.Near(0);
    }
}
