namespace WrackleGame;

/// <summary>Where lines meet.</summary>
public static class LineIntersections
{
    extension(Math)
    {
        /// <summary>Where two ways from start to end cross, their ends included. Parallel ones never do.</summary>
        public static bool LineLineIntersection(out Vector2 intersection, Vector2 startA, Vector2 endA,
            Vector2 startB, Vector2 endB)
        {
            intersection = Vector2.Zero;
            var (a, b, offset) = (endA - startA, endB - startB, startB - startA);
            var across = a.Cross(b);
            if (across == 0) return false;
            var alongB = offset.Cross(a) / across;
            var alongA = offset.Cross(b) / across;
            if (alongB < 0 || alongB > 1 || alongA < 0 || alongA > 1) return false;
            intersection = startA + a * alongA;
            return true;
        }

        /// <summary>Where the endless second line meets the first one between its point and the end of its vector.</summary>
        public static bool LineLineIntersection(
            out Vector3 intersection, Vector3 firstLinePoint, Vector3 firstLineVector, Vector3 secondLinePoint,
            Vector3 secondLineVector)
        {
            intersection = Vector3.Zero;
            var offset = secondLinePoint - firstLinePoint;
            var across = Vector3.Cross(firstLineVector, secondLineVector);
            var size = across.LengthSquared();
            // Lines that pass each other at different heights don't meet.
            if (size == 0 || MathF.Abs(Vector3.Dot(offset, across)) >= 0.00001f) return false;
            var along = Vector3.Dot(Vector3.Cross(offset, secondLineVector), across) / size;
            if (along < 0 || along > 1) return false;
            intersection = firstLinePoint + firstLineVector * along;
            return true;
        }
    }
}
