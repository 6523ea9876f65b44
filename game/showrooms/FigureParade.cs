/*
 * Lays out a grid of figures in OnCreated, one for each chosen state and pose. Dress gives each a
 * model, variants and colours from a seeded dice, so the parade looks the same each time. Play
 * then adds the tools and an animator that knows just the one clip.
 */
using System.Numerics;
using Keel;

namespace WrackleGame;

/// <summary>One figure for each state of an animator table, each in clothes of its own, with the tools of its clip.</summary>
public sealed class FigureParade : Component
{
    [Authored] AnimatorTable _table = null!;
    [Authored] string _model = "";

    /// <summary>None shows all.</summary>
    [Authored] string[] _states = [];

    /// <summary>Shows each state in so many frozen poses; 0 lets it play.</summary>
    [Authored] int _poses;

    [Authored] int _columns = 11;
    [Authored] Vector2 _spacing = new(2, 2.6f);
    [Authored] float _turn;

    /// <summary>What the figures choose from, by slot.</summary>
    [Authored] Dictionary<string, Color[]> _colors = [];

    readonly Dice _dice = new(1);

    protected override void OnCreated()
    {
        var states = _table.States.Where(state => _states.Length == 0 || _states.Contains(state.Name));
        // With _poses at 0 each state still gets one figure, which Play leaves moving.
        var poses = states.SelectMany(state => Enumerable.Range(0, Math.Max(_poses, 1)).Select(pose => (state, pose)));
        foreach (var (i, (state, pose)) in poses.Index())
        {
            var figure = new SceneObject(state.Name, Transform);
            // With 11 columns, figure 0 stands at x 10, figure 10 at x -10, and figure 11 begins
            // the next row at z -2.6.
            var place = new Vector2((_columns - 1) / 2f - i % _columns, -(i / _columns)) * _spacing;
            figure.Transform.SetLocalPose(new(place.X, 0, place.Y), Angles.FromEuler(0, _turn, 0));
            Play(Dress(figure.Add<ModelView>()), state.Clip!, pose);
        }
    }

    ModelView Dress(ModelView view)
    {
        view.ModelName = _model;
        // The first factor is 0 half the time, which favours the first variant: of three, it comes
        // up in two cases out of three.
        foreach (var group in view.Layout.Variants.GroupBy(variant => variant.Group))
            view.SetVariant(group.Key, group.ElementAt(_dice.Range(0, 2) * _dice.Range(0, group.Count())).Name);
        foreach (var (slot, colors) in _colors) view.SetColor(slot, colors[_dice.Range(0, colors.Length)]);
        return view;
    }

    void Play(ModelView view, PoseClip clip, int pose)
    {
        // Markers that carry a template put a tool in a hand: the left for SetLeftHand, the right
        // for any other name.
        foreach (var marker in clip.Markers)
            if (marker.Asset is Template tool)
                tool.Root.Instantiate(view.Find(marker.Name == "SetLeftHand" ? "hand_left" : "hand_right"));
        var animator = view.Add<Animator>();
        animator.Table = new(clip.Name, [], [new(clip.Name, clip)]);
        if (_poses == 0) return;
        // Four poses of a loop start at 0, 0.25, 0.5 and 0.75, as its end would repeat its start.
        // Other clips use 0.2475 to 0.9975, so the last pose shows the clip nearly finished.
        animator.Play(clip.Name, (pose + (clip.Loops ? 0 : 0.99f)) / _poses);
        animator.Speed = 0;
    }
}
