/*
 * Fills a centred square grid with plain mesh renderers, taking the models in turn, so at least
 * one must be set.
 */
using Keel;

namespace WrackleGame;

/// <summary>Very many things at once, to see what they cost.</summary>
public sealed class Multitude : Component
{
    [Authored] string[] _models = [];
    [Authored] int _count = 3000;
    [Authored] float _distance = 1.5f;

    protected override void OnCreated()
    {
        // Rounded up so that all fit: 3000 things need a side of 55, reaching from -40.5 to 40.5.
        var side = (int)MathF.Ceiling(MathF.Sqrt(_count));
        for (var i = 0; i < _count; i++)
        {
            var thing = new SceneObject("Thing", Transform);
            thing.Transform.LocalPosition = new((i % side - side / 2) * _distance, 0, (i / side - side / 2) * _distance);
            thing.Add<MeshRenderer>().Forms = Models.Get(_models[i % _models.Length]);
        }
    }
}
