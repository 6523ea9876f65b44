namespace Keel;

/// <summary>Inert object trees: their fields can be read, though none of their hooks ever ran.</summary>
public sealed class Template : Asset
{
    static readonly Lock Making = new();

    IReadOnlyList<SceneObject> _roots;
    volatile Action? _make;

    public Template(string name, params SceneObject[] roots)
    {
        Name = name;
        _roots = roots;
    }

    public IReadOnlyList<SceneObject> Roots
    {
        get
        {
            _make?.Invoke();
            return _roots;
        }
        internal set => _roots = value;
    }

    public SceneObject Root => Roots[0];

    /// <summary>What content says of it, for the templates that build on it.</summary>
    internal ContentMap? Text;

    /// <summary>Puts off what sets the roots until somebody asks for them.</summary>
    internal void MakeWhenAsked(Action make)
    {
        var isBegun = false;
        _make = () =>
        {
            lock (Making)
            {
                // Trees refer to each other, also in a circle.
                if (isBegun) return;
                isBegun = true;
                make();
                _make = null;
            }
        };
    }

    internal SceneObject[] CopyRoots() => TreeCopier.Copy(Roots);
}
