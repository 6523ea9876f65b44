namespace WrackleGame;

/// <summary>Plays a film over the whole screen.</summary>
public interface IVideoPlayer : IAlive
{
    bool HasClip { get; }
    bool IsPlaying { get; }
    void Play();
    void Stop();
}
