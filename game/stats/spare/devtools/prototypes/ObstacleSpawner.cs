/*
 * Counts a timer down each frame, spawns one obstacle when it runs out, then moves all those
 * spawned so far along their own forward direction.
 */
namespace WrackleGame;

/// <summary>A stream of drifting obstacles of all sizes, the same one for the same seed.</summary>
public sealed class ObstacleSpawner : Component
{
    [Authored] int _seed = 20171108;
    [Authored] Obstacle _obstaclePrefab = null!;
    [Authored] float _spawnTimer = 10, _obstacleSpeed = 1;

    readonly List<Obstacle> _obstaclesInGame = [];
    Dice _dice = null!;
    /// <summary>
    /// Starts at 0, so the first frame already spawns.
    /// </summary>
    float _timer;

    protected override void OnStarted() => _dice = new(_seed);

    protected override void OnFrame()
    {
        if ((_timer -= Clock.Delta) <= 0) Spawn();
        foreach (var obstacle in _obstaclesInGame)
            obstacle.Transform.Position += obstacle.Transform.Forward * _obstacleSpeed * Clock.Delta;
    }

    void Spawn()
    {
        var obstacle = _obstaclePrefab.Instantiate(new Vector3(_dice.Range(20, 480), 0, 0), Quaternion.Identity, Transform);
        // Drawn after the position: swapping the two draws would change the stream that a seed
        // gives.
        obstacle.Transform.LocalScale = new(_dice.Range(1, 20));
        obstacle.SetRadius();
        _obstaclesInGame.Add(obstacle);
        _timer = _spawnTimer;
    }
}
