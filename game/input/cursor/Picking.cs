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
            var distance = link is { Type: ObjectType.Buildable } ? DistanceToModel(link, ray) ?? travelled : travelled;
            if (i == 0 || distance < nearest) (found, nearest) = (link, distance);
        }
        return found is { Type: ObjectType.Decoration } ? FindInPlace(found, ray) : found;
    }

    /// <summary>A rail and what stands within it have the same box: the model that is met decides, or else the nearest.</summary>
    static SelectionLink? FindInPlace(SelectionLink found, Ray ray)
    {
        if (found.GetInParents<Decoration>() is not { } decoration) return found;
        var pointedAt = decoration.Parent.Decorations
            .Where(other => other.SlotIndices.Intersect(decoration.SlotIndices).Any())
            .MinBy(other => (DistanceToModel(other.SpawnedVisual, ray), MissToModel(other.SpawnedVisual, ray)));
        return pointedAt == decoration ? found : pointedAt.OrNull()?.GetInChildren<SelectionLink>();
    }

    static float? DistanceToModel(Component owner, Ray ray) =>
        owner.GetInChildren<ModelView>()?.Meshes.Min(mesh => (float?)mesh.DistanceAlong(ray));

    /// <summary>How far from its middle the ray passes.</summary>
    static float? MissToModel(Component owner, Ray ray) => owner.GetInChildren<ModelView>()?.Meshes
        .Min(mesh => (float?)Vector3.Cross(ray.Direction, mesh.Bounds.Center - ray.Origin).Length());
}
