/*
 * Draws a random look from the list of the given gender; any gender but the two handled here
 * throws, so a new one needs its own list and case.
 */
namespace WrackleGame;

/// <summary>The looks from which a drifter's is drawn.</summary>
public sealed class DrifterLookSettings : Asset
{
    [Authored] DrifterLookProperties[] _maleProperties = [];
    [Authored] DrifterLookProperties[] _femaleProperties = [];

    public DrifterLookProperties ReturnRandomLookProperties(EGender gender) => gender switch
    {
        EGender.Male => _maleProperties.GetRandom(),
        EGender.Female => _femaleProperties.GetRandom(),
        _ => throw new NotSupportedException($"No look properties set for {gender}."),
    };
}
