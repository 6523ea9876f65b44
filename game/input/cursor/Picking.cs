namespace WrackleGame;

/// <summary>
/// Finds what the pointer is on. A building's box is mostly air and hides its neighbours, so its model decides where boxes
/// stand behind one another.
/// </summary>
public static class Picking
{
    const int MostBoxes = 4;
    const float StepInside = 0.01f;

    /// <summary>What the ray meets first; the nearest box where it passes every model.</summary>
    public static SelectionLink? Find(Ray ray, float reach, int layers)
    {
        SelectionLink? found = null;
        var (nearest, travelled) = (float.PositiveInfinity, 0f);
        for (var i = 0; i < MostBoxes; i++)
        {
            var rest = MathF.Min(nearest, reach) - travelled;
            if (!Physics.Raycast(ray with { Origin = ray.At(travelled) }, rest, layers, out var hit)) break;
            // An alert's sign stands for the building below it.
            if (hit.Collider.TryGet<WorldIcon>(out _))
                return hit.Collider.GetInParents<Buildable>()?.GetInChildren<SelectionLink>();
            travelled += hit.Distance + StepInside;
            var link = hit.Collider.GetInChildren<SelectionLink>();
            var distance = DistanceToModel(link, ray) ?? travelled;
            if (i == 0 || distance < nearest) (found, nearest) = (link, distance);
        }
        return found;
    }

    static float? DistanceToModel(SelectionLink? link, Ray ray)
    {
        if (link is not { Type: ObjectType.Buildable } || link.GetInChildren<ModelView>() is not { } view) return null;
        return view.Meshes.Min(mesh => (float?)mesh.DistanceAlong(ray));
    }
}
