namespace WrackleGame;

/// <summary>Knows one property of one thing and sets it for a progress from 0, where it began, to 1, where it goes.</summary>
public interface IPropertyTweener
{
    void UpdateProgress(float progress);
}

/// <summary>One that an authored <see cref="Tween"/> plays, forwards and back.</summary>
public interface ITweenPropertyTweener : IPropertyTweener
{
    void Initialize(bool invert);
}
