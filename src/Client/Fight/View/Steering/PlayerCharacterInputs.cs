using System.Numerics;

namespace ZorvGame;

/// <summary>One frame's input for a SampleCharacterController. The axes go from -1 to 1, and are meant as seen from the camera.</summary>
readonly record struct PlayerCharacterInputs(float MoveAxisForward, float MoveAxisRight, Quaternion CameraRotation);
