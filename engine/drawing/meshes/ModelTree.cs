using System.Numerics;

namespace Keel;

/// <summary>
/// The objects that stand for a model's parts, anchors and lamps below its view. Those that are there already, as in every copy,
/// are found by their names; the others are made.
/// </summary>
sealed class ModelTree
{
    readonly SceneObject _root;
    readonly SceneObject[] _anchors;

    public ModelTree(SceneObject root, ModelLayout layout)
    {
        (_root, Layout) = (root, layout);
        Parts = new SceneObject[layout.Parts.Length];
        foreach (var (i, part) in layout.Parts.Index()) Parts[i] = FindOrMake(part.Name, part.Parent, part.Pivot);
        _anchors = [.. layout.Anchors.Select(anchor => FindOrMake(anchor.Name, anchor.Part, anchor.Position, anchor.Turn))];
        Lamps = [.. layout.Lamps.Select((position, i) =>
        {
            var lamp = FindOrMake($"lamp_{i + 1}", ModelLayout.Body, position);
            return lamp.Get<Light>() ?? lamp.Add<Light>();
        })];
    }

    public ModelLayout Layout { get; }

    public SceneObject[] Parts { get; }

    public Light[] Lamps { get; }

    [OnlyAlive]
    public Transform? Find(string name) =>
        Parts.Concat(_anchors).FirstOrDefault(node => node.Name == name && node.Exists()).OrNull()?.Transform;

    /// <summary>Puts the parts where the model has them.</summary>
    public void Rest()
    {
        foreach (var (i, part) in Layout.Parts.Index()) Parts[i].Transform.SetLocalPose(part.Pivot, Quaternion.Identity);
    }

    /// <summary>Before another model takes over. What it has in the same place of its tree is kept for it.</summary>
    public void RemoveAllBut(ModelLayout next)
    {
        foreach (var lamp in Lamps) lamp.SceneObject.Destroy();
        foreach (var (i, part) in Layout.Parts.Index())
            if (!next.Parts.Any(other => other.Name == part.Name && IsSame(other.Parent, part.Parent))) Parts[i].Destroy();
        foreach (var (i, anchor) in Layout.Anchors.Index())
        {
            var heir = Array.Find(next.Anchors, other => other.Name == anchor.Name && IsSame(other.Part, anchor.Part));
            if (heir is null) _anchors[i].Destroy();
            else _anchors[i].Transform.SetLocalPose(heir.Position, Angles.FromEuler(0, heir.Turn, 0));
        }

        bool IsSame(int theirs, int ours) =>
            next.Parts.ElementAtOrDefault(theirs)?.Name == Layout.Parts.ElementAtOrDefault(ours)?.Name;
    }

    SceneObject FindOrMake(string name, int part, Vector3 position, float turn = 0)
    {
        var parent = part == ModelLayout.Body ? _root : Parts[part];
        if (parent.Transform.FindChild(name) is { } found) return found.SceneObject;
        var made = parent.IsInPlay ? new SceneObject(name, parent.Transform) : SceneObject.Inert(name);
        if (!parent.IsInPlay) parent.Transform.AttachNew(made.Transform);
        made.Layer = _root.Layer;
        made.Transform.SetLocalPose(position, Angles.FromEuler(0, turn, 0));
        return made;
    }
}
