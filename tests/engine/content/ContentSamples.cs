namespace Wrackle.Tests;

/// <summary>A small town's classes, to author things with.</summary>
class Stuff : Asset
{
    [Authored] float _weight = 1;
    [Authored] TermRef _name;

    public float Weight => _weight;
    public TermRef Label => _name;
}

sealed class Food : Stuff
{
    [Authored, Limit(0, 99)] public int Portions;
}

struct Amount
{
    [Authored] public Stuff Kind;
    [Authored] public int Count;
}

struct Berth
{
    [Authored] public Door At;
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

class House : Component, IShelter
{
    [Authored] int _places = 5;
    [Authored] public Stuff Built = null!;
    [Authored] public Food? Eaten;
    [Authored] public List<Amount> Cost = [];
    [Authored] public Wish[] Wishes = [];
    [Authored] public Dictionary<Stuff, int> Stock = [];
    [Authored] public Season Opens;
    [Authored] public Color Paint;
    [Authored] public Curve? Wear;
    [Authored] public Door? Entrance;
    [Authored] public List<Berth> Berths = [];

    public int Places => _places;
}

sealed class Door : Component
{
    [Authored] public IShelter? Inside;
    [Authored] public Vector2 Size;
}

[NeedsTransform(typeof(Flat))]
sealed class SignElement : Element
{
    [Authored] TermRef _says;
    [Authored] float _width = 1;
    [Authored] House? _board;

    public override void Build(SceneObject target)
    {
        target.Add<Sign>().Says = _says;
        var board = SceneObject.Inert("Board");
        board.Transform.SetParent(target.Transform, keepWorld: false);
        if (_board.Exists()) throw new InvalidOperationException("an element got what isn't there yet");
        board.Transform.LocalScale = new(_width, 1, 1);
    }
}

sealed class Sign : Component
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
