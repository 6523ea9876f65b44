namespace Keel;

/// <summary>A tree of objects that comes and goes as a whole.</summary>
public sealed class Scene(string name)
{
    readonly List<SceneObject> _roots = [];

    public string Name => name;

    public bool IsLoaded { get; internal set; }

    public IReadOnlyList<SceneObject> Roots => _roots;

    internal void AddRoot(SceneObject root) => _roots.Add(root);

    internal void RemoveRoot(SceneObject root) => _roots.Remove(root);

    public override string ToString() => name;
}
