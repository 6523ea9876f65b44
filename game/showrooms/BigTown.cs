/*
 * Fills the scene once, in OnCreated: a grid of 150 buildings, 100 people spread over it and 300
 * pieces of debris around it. All choices come from one seeded dice, so the town is the same at
 * each start.
 */
namespace WrackleGame;

/// <summary>A town at the end of a long game, to see what it costs to draw.</summary>
public sealed class BigTown : Component
{
    const int Columns = 15, Rows = 10, Drifters = 100, Debris = 300;
    const float Plot = 11;

    [Authored] Template _floating = null!;
    [Authored] Template _drifter = null!;
    [Authored] string[] _buildings = [];
    [Authored] string[] _debris = [];
    [Authored] Color[] _clothes = [];

    /// <summary>
    /// An added, dropped or moved draw changes everything that is drawn after it.
    /// </summary>
    readonly Dice _dice = new(7);

    protected override void OnCreated()
    {
        if (Models.IsOpen) Models.Library.Prepare(_buildings.Concat(_debris));
        for (var i = 0; i < Columns * Rows; i++) Float(Pick(_buildings), PlotAt(i), 90 * _dice.Range(0, 4));
        // Spreads the people evenly over the plots by whole-number division: 1, 2 and 3 go to
        // plots 1, 3 and 4.
        for (var i = 0; i < Drifters; i++) AddDrifter(PlotAt(i * Columns * Rows / Drifters));
        for (var i = 0; i < Debris; i++)
        {
            // Starts at 100, outside the town, whose farthest plot centre lies about 95 from the
            // middle.
            var place = _dice.InDisc().Direction() * _dice.Range(100f, 170f);
            Float(Pick(_debris), new(place.X, 0, place.Y), _dice.Range(0f, 360f));
        }
    }

    /// <summary>
    /// Index 0 lies at (-77, 0, -55) and index 149 at (77, 0, 44); with an even number of rows the
    /// grid is not quite centred.
    /// </summary>
    static Vector3 PlotAt(int index) => new Vector3(index % Columns - Columns / 2, 0, index / Columns - Rows / 2) * Plot;

    /// <summary>
    /// Needs at least one choice.
    /// </summary>
    T Pick<T>(T[] choices) => choices[_dice.Range(0, choices.Length)];

    void Float(string model, Vector3 place, float turn) =>
        _floating.Root.Instantiate(place, Angles.FromEuler(0, turn, 0), Transform).Get<ModelView>()!.ModelName = model;

    void AddDrifter(Vector3 plot)
    {
        var figure = _drifter.Root.Instantiate(plot, Quaternion.Identity, Transform).GetInChildren<ModelView>()!;
        figure.SetColor("coat", Pick(_clothes));
        figure.SetColor("hat", Pick(_clothes));
        foreach (var group in figure.Layout.Variants.GroupBy(variant => variant.Group))
            figure.SetVariant(group.Key, Pick([.. group]).Name);
    }
}
