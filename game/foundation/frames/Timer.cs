namespace WrackleGame;

/// <summary>A span of game time whose length is drawn anew at each start.</summary>
public sealed class Timer(float minimumDuration, float maximumDuration)
{
    float _startTime;
    float _duration;

    public void Reset()
    {
        _startTime = Clock.Now;
        _duration = Dice.Shared.Range(minimumDuration, maximumDuration);
    }

    /// <summary>Whether the time is over.</summary>
    public bool CountDown() => Clock.Now > _startTime + _duration;
}
