/*
 * Counts the time without input and, past the threshold, hides the canvases and plays the film;
 * any input stops it and brings them back.
 */
namespace WrackleGame;

/// <summary>Shows the film of the player beside it while nobody touches the menu. Without a film it removes itself.</summary>
public sealed class VideoTrailer : Component
{
    [Authored] float _idleThreshold = 30;

    /// <summary>
    /// Holds just the canvases that Play switched off, so Stop doesn't turn on one that was already
    /// hidden.
    /// </summary>
    readonly List<Canvas> _activeSceneCanvases = [];
    IVideoPlayer _videoPlayer = null!;
    float _currentIdleTime;

    protected override void OnStarted()
    {
        if (Get<IVideoPlayer>() is { HasClip: true } player)
        {
            _videoPlayer = player;
            return;
        }
        Debugger.Warning("No videoclip set for VideoTrailer, removing object.", this);
        SceneObject.Destroy();
    }

    protected override void OnFrame()
    {
        _currentIdleTime = Devices.Events.Count > 0 ? 0 : _currentIdleTime + Clock.Delta;
        if (_currentIdleTime < _idleThreshold) Stop();
        else if (!_videoPlayer.IsPlaying) Play();
    }

    void Play()
    {
        _activeSceneCanvases.AddRange(Scenes.FindAll<Canvas>().Where(canvas => canvas.Enabled));
        foreach (var canvas in _activeSceneCanvases) canvas.Enabled = false;
        _videoPlayer.Play();
    }

    void Stop()
    {
        if (_videoPlayer.IsPlaying) _videoPlayer.Stop();
        foreach (var canvas in _activeSceneCanvases)
            if (canvas.Exists()) canvas.Enabled = true;
        _activeSceneCanvases.Clear();
    }
}
