namespace Keel;

/// <summary>Inert object trees: their fields can be read, though none of their hooks ever ran.</summary>
public sealed class Template : Asset
{
    public Template(string name, params SceneObject[] roots)
    {
        Name = name;
        Roots = roots;
    }

    public IReadOnlyList<SceneObject> Roots { get; internal set; }

    public SceneObject Root => Roots[0];

    /// <summary>What content says of it, for the templates that build on it.</summary>
    internal ContentMap? Text;

    internal SceneObject[] CopyRoots() => TreeCopier.Copy(Roots);
}
