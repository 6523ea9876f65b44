namespace Keel;

/// <summary>How a sound is made, in a few lines of text. The same recipe and take give the same samples everywhere.</summary>
public abstract class SoundRecipe
{
    [Authored] protected int _seed = 1;
    [Authored] SoundParameter? _parameter;
    [Authored] float[] _heard = [1];

    public abstract float Seconds { get; }

    /// <summary>What decides how loud this sound is among those that play together.</summary>
    public SoundParameter? Parameter => _parameter;

    /// <param name="share">where the parameter stands between the ends of its range</param>
    internal float HeardAt(float share) => SoundCourse.At(_heard, share);

    /// <param name="take">each take of a sound differs a little, as no two hammer blows are alike</param>
    /// <param name="loop">whether the end must flow into the beginning</param>
    public abstract SoundWave Render(int take, bool loop);
}
