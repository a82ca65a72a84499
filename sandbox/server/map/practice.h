#pragma once
// A hero who sits down to practise gains experience every few seconds, until he walks.
namespace zav::sandbox {

class Visit;

void togglePractice(Visit& visit);
void endPractice(Visit& visit);
void keepPractising(Visit& visit);  // whenever the clock has moved

}  // namespace zav::sandbox
