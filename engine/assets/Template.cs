namespace Keel;

/// <summary>Inert object trees: their fields can be read, though none of their hooks ever ran.</summary>
public sealed class Template : Asset
{
    public Template(string name, params SceneObject[] roots)
    {
        Name = name;
        Roots = roots;
    }

    public IReadOnlyList<SceneObject> Roots { get; }

    public SceneObject Root => Roots[0];

    internal SceneObject[] CopyRoots() => TreeCopier.Copy(Roots);
}
