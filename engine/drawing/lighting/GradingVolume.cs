/*
 * Keeps a list of the enabled volumes for the process, which ApplyAll folds over the given grading
 * by multiplying tint, exposure, saturation and vignette, one volume after another.
 */
namespace Keel;

/// <summary>Grades the image on top of <see cref="Grading.Now"/> while it is enabled, as strongly as its weight says.</summary>
public sealed class GradingVolume : Component
{
    static readonly PerProcess<List<GradingVolume>> Running = new(() => []);

    [Authored] Color _tint = Color.White;
    [Authored] float _exposure = 1, _saturation = 1, _vignette = 1;
    [Authored] float _weight = 1;

    public float Weight { get => _weight; set => _weight = value; }

    public static Grading ApplyAll(Grading grading)
    {
        foreach (var volume in Running.Value)
        {
            var own = new Grading(volume._tint, volume._exposure, volume._saturation, volume._vignette);
            // Plain is 1 in every factor, so weight 0 changes nothing; an exposure of 1.4 at
            // weight 0.5 multiplies by 1.2.
            own = Grading.Blend(Grading.Plain, own, volume._weight);
            grading = new(grading.Tint * own.Tint, grading.Exposure * own.Exposure, grading.Saturation * own.Saturation,
                grading.Vignette * own.Vignette);
        }
        return grading;
    }

    protected internal override void OnEnabled() => Running.Value.Add(this);

    protected internal override void OnDisabled() => Running.Value.Remove(this);
}
