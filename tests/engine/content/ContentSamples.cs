namespace Wrackle.Tests;

/// <summary>A small town's classes, to author things with.</summary>
class Goody : Asset
{
    [Authored] float _weight = 1;
    [Authored] TermRef _name;

    public float Weight => _weight;
    public TermRef Label => _name;
}

sealed class Tofu : Goody
{
    [Authored, Limit(0, 99)] public int Portions;
}

struct Amount
{
    [Authored] public Goody Kind;
    [Authored] public int Count;
}

struct Berth
{
    [Authored] public Flap At;
    [Authored] public int Number;
}

enum Season { Spring, Summer = 5 }

abstract class Wish;

sealed class NearWater : Wish
{
    [Authored] public float Distance = 3;
}

sealed class HasRoof : Wish;

interface IShelter : IAlive;

class Hovel : Component, IShelter
{
    [Authored] int _places = 5;
    [Authored] public Goody Built = null!;
    [Authored] public Tofu? Eaten;
    [Authored] public List<Amount> Cost = [];
    [Authored] public Wish[] Wishes = [];
    [Authored] public Dictionary<Goody, int> Stock = [];
    [Authored] public Season Opens;
    [Authored] public Color Paint;
    [Authored] public Curve? Wear;
    [Authored] public Flap? Entrance;
    [Authored] public List<Berth> Berths = [];

    public int Places => _places;
}

sealed class Flap : Component
{
    [Authored] public IShelter? Inside;
    [Authored] public Vector2 Size;
}

[NeedsTransform(typeof(Flat))]
sealed class BillElement : Element
{
    [Authored] TermRef _says;
    [Authored] float _width = 1;
    [Authored] Hovel? _board;

    public override void Build(SceneObject target)
    {
        target.Add<Bill>().Says = _says;
        var board = SceneObject.Inert("Board");
        board.Transform.SetParent(target.Transform, keepWorld: false);
        if (_board.Exists()) throw new InvalidOperationException("an element got what isn't there yet");
        board.Transform.LocalScale = new(_width, 1, 1);
    }
}

sealed class Bill : Component
{
    [Authored] public TermRef Says;
}

/// <summary>Stands for the transform of another toolkit.</summary>
sealed class Flat : Transform
{
    [Authored] public Vector2 Size;

    protected override Transform CopyValues()
    {
        var copy = new Flat { Size = Size };
        copy.TakePose(this);
        return copy;
    }
}
